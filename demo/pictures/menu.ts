/*
 * Turns the name of some goods into a function that draws them once it is given dice. The subject
 * function tries the most exact reading first: the whole name as a thing, then its words as a
 * thing, a drink, a dish and an emoji, and at last a favourite dish chosen by the dice. The tables
 * hold their words in strings parted by single spaces, which among compares as whole words. Their
 * first matching row wins, so the order of rows is part of the result.
 */
import { isBite, servings, type Bite, type Filling, type Serving } from './dishes'
import { candiedFruit, drink, single, type Drink } from './stage'
import { emojiNames, type Dice } from './svg'
import { basket, portion, table } from './tables'

/**
 * Splits the choice of a picture, which needs the name, from the drawing, which needs dice.
 * Callers such as scene in demo/pictures/index.ts put the resulting markup into an svg of their
 * own.
 */
type Draw = (dice: Dice) => string

/** What a word of a dish's name puts on the plate. */
const ingredients: Record<string, Bite[]> = {
  beef: ['beef'],
  brisket: ['beef', 'carrot'],
  lamb: ['beef', 'onion'],
  mutton: ['beef', 'onion'],
  pork: ['pork'],
  belly: ['pork', 'pork'],
  braised: ['pork', 'egg'],
  ribs: ['beef', 'potato'],
  bacon: ['pork'],
  ham: ['sausage'],
  sausage: ['sausage'],
  chicken: ['chicken'],
  wings: ['chicken'],
  duck: ['duck', 'cucumber'],
  fish: ['fish'],
  seafood: ['shrimp', 'fish'],
  shrimp: ['shrimp'],
  prawn: ['shrimp'],
  wonton: ['ball', 'shrimp'],
  crayfish: ['crayfish', 'crayfish', 'onion'],
  lobster: ['crayfish', 'crayfish', 'onion'],
  tofu: ['tofu'],
  mapo: ['tofu', 'tofu', 'chili'],
  egg: ['scramble'],
  tomato: ['tomato'],
  potato: ['potato'],
  mushroom: ['mushroom'],
  lotus: ['lotus'],
  vegetable: ['greens', 'carrot', 'mushroom'],
  vegetables: ['greens', 'carrot', 'mushroom'],
  veggie: ['greens', 'carrot', 'corn'],
  greens: ['greens'],
  cabbage: ['greens'],
  spinach: ['greens'],
  salad: ['greens', 'tomato', 'corn', 'cucumber'],
  cucumber: ['cucumber'],
  corn: ['corn'],
  eggplant: ['duck', 'onion'],
  beans: ['onion', 'pork'],
  peanut: ['peanut'],
  salmon: ['shrimp', 'fish'],
  squid: ['fish', 'fish', 'chili'],
  avocado: ['cucumber', 'egg'],
  pumpkin: ['potato'],
  kungpao: ['chicken', 'peanut', 'chili'],
  pao: ['peanut', 'chili'],
  pepper: ['chili', 'onion'],
  chili: ['chili'],
  spicy: ['chili'],
  sichuan: ['chili'],
  mala: ['lotus', 'sausage', 'greens', 'chili'],
  malatang: ['lotus', 'sausage', 'greens', 'ball', 'potato'],
  maocai: ['lotus', 'sausage', 'greens', 'potato'],
  ball: ['ball'],
  balls: ['ball'],
  fishball: ['ball'],
  fishballs: ['ball'],
}

/** How a dish is served. The first row that has a word of the dish's name wins. */
const ways: [Serving, string][] = [
  ['dumplings', 'dumpling dumplings jiaozi dim dimsum siomai'],
  ['steamer', 'bun buns baozi steamed xiaolongbao mantou'],
  ['skewers', 'skewer skewers bbq barbecue kebab satay grill grilled night'],
  ['noodles', 'noodle noodles ramen mian vermicelli udon spaghetti pasta hefen lamian'],
  ['pot', 'pot hotpot casserole mala malatang maocai boiled dry'],
  ['soup', 'soup wonton broth congee porridge stew'],
  ['rice', 'rice donburi set meal dinner bento biryani curry claypot'],
]

/**
 * Red comes first so that heat outweighs the main ingredient: mapo tofu matches this row by mapo
 * before tofu can reach the pale one. A hot pot is red too, through the word hot.
 */
const sauces: [Filling['sauce'], string][] = [
  [['#e04f25', '#93220c'], 'spicy mala malatang maocai sichuan chili hot hotpot boiled mapo'],
  [['#ea7140', '#bb431d'], 'tomato shrimp sweet sour'],
  [['#fbe7c2', '#dfb56d'], 'clear chicken fish tofu wonton congee porridge seafood plain'],
]
/**
 * The sauce when no row matches, as for beef noodle.
 */
const brown: Filling['sauce'] = ['#b9692f', '#74380f']

/**
 * Flavours stand above the plain bases, so strawberry milk takes the strawberry row and not the
 * milk one. The word hot sits in the latte row above coffee, which gives a hot americano the hot
 * cup. The rows are consulted only after a name has proved to be a drink, so mango alone never
 * gets here.
 */
const drinks: [Drink, string][] = [
  [{ colours: ['#f4eadb', '#e2cba6'], pearls: true, beside: 'coconut' }, 'coconut'],
  [{ colours: ['#fbe08a', '#f3a83b'], beside: 'mango' }, 'mango'],
  [{ colours: ['#fbd0d6', '#ef6f86'], cream: true, beside: 'strawberry' }, 'strawberry'],
  [{ colours: ['#d5c1ec', '#8d68b8'], cream: true, beside: 'grapes' }, 'grape grapes taro'],
  [{ colours: ['#ffd9c2', '#f79a78'], beside: 'peach' }, 'peach'],
  [{ colours: ['#fff2b3', '#f5d04c'], beside: 'lemon' }, 'lemon lemonade'],
  [{ colours: ['#ffd58a', '#f28c28'], beside: 'tangerine' }, 'orange juice grapefruit'],
  [{ colours: ['#f58a7b', '#dc3b3b'], beside: 'watermelon' }, 'watermelon plum'],
  [{ colours: ['#dfeab6', '#86a94c'], cream: true }, 'matcha green jasmine'],
  [
    { colours: ['#7a4a2c', '#3e2113'], hot: true, beside: 'croissant' },
    'latte cappuccino mocha hot',
  ],
  [{ colours: ['#8a5a3a', '#341b10'] }, 'coffee americano cola coke espresso'],
  [{ colours: ['#fffdf6', '#f0e6d2'] }, 'milk soy soymilk yogurt yoghurt'],
  [{ colours: ['#e9f6fb', '#a9d9ec'], beside: 'lemon' }, 'soda sprite water'],
  [{ colours: ['#e3b98a', '#b0672e'], cream: true }, 'cheese cream oolong'],
]
/**
 * Serves drinks that no row matches, such as bubble tea, since neither bubble nor tea is in the
 * table.
 */
const milkTea: Drink = { colours: ['#ecd0ab', '#b98457'], pearls: true }
/**
 * One of these words stops the search for things by single words. Without that, orange juice would
 * match the row for oranges and show a basket of tangerines.
 */
const drinkWords = new Set(
  'tea coffee latte cappuccino mocha americano espresso juice lemonade soda cola coke sprite milk soymilk yogurt yoghurt smoothie drink drinks beverage water'.split(
    ' ',
  ),
)

/**
 * These are icon names, not words looked for in a dish's name, hence red-apple and not apple. The
 * whole list is spread into a row of things and reaches basket as its icons.
 */
const fruits = ['strawberry', 'mango', 'red-apple', 'tangerine', 'kiwi-fruit', 'grapes', 'peach']
const vegetables = ['tomato', 'carrot', 'broccoli', 'ear-of-corn', 'cucumber', 'eggplant', 'potato']

/** Goods that aren't drawn as a dish. Each row has the words or names, the drawing and its icons. */
const things: [string, (icons: string[]) => Draw, ...string[]][] = [
  ['fruit fruits orchard fresh-fruit fruit-salad', basket, ...fruits],
  ['grocery groceries produce farm vegetables', basket, ...vegetables],
  ['birthday', singleOf, 'birthday-cake'],
  ['cake cakes cheesecake tiramisu', portionOf, 'shortcake'],
  ['fries', portionOf, 'french-fries'],
  ['chips', portionOf, 'french-fries'],
  ['apple apples', basket, 'red-apple'],
  ['tangerine orange oranges mandarin', basket, 'tangerine'],
  ['banana bananas', basket, 'banana'],
  ['strawberry strawberries', basket, 'strawberry'],
  ['grape grapes', basket, 'grapes'],
  ['mango mangoes', basket, 'mango'],
  ['peach peaches', basket, 'peach'],
  ['kiwi', basket, 'kiwi-fruit'],
  ['cherry cherries', basket, 'cherries'],
  ['blueberry blueberries', basket, 'blueberries'],
  ['lemon lemons', basket, 'lemon'],
  ['watermelon', portionOf, 'watermelon'],
  ['pineapple', portionOf, 'pineapple'],
  ['tomatoes tomato', basket, 'tomato'],
  ['potatoes potato', basket, 'potato'],
  ['carrots carrot', basket, 'carrot'],
  ['corn', basket, 'ear-of-corn'],
  ['green-vegetables broccoli', basket, 'leafy-green', 'broccoli'],
  ['eggs tea-egg boiled-egg', basket, 'egg'],
  ['burger hamburger', portionOf, 'hamburger'],
  ['pizza', portionOf, 'pizza'],
  ['sandwich toast', portionOf, 'sandwich'],
  ['wrap burrito jianbing', portionOf, 'burrito'],
  ['scallion-pancake flatbread', basket, 'flatbread'],
  ['pancake pancakes', portionOf, 'pancakes'],
  ['sushi', basket, 'sushi'],
  ['rice-ball', basket, 'rice-ball'],
  ['bento', portionOf, 'bento-box'],
  ['hotdog hot-dog', portionOf, 'hot-dog'],
  ['fried-chicken drumstick nuggets strips wings', basket, 'poultry-leg'],
  ['oyster oysters', basket, 'oyster'],
  ['crab crabs', basket, 'crab'],
  ['croissant', basket, 'croissant'],
  ['bagel', basket, 'bagel'],
  ['bread bakery pastry fried-dough', basket, 'baguette-bread'],
  ['cookie cookies biscuit biscuits', basket, 'cookie'],
  ['snack snacks', basket, 'cookie', 'pretzel', 'doughnut'],
  ['doughnut donut donuts', basket, 'doughnut'],
  ['candied-fruit-skewer', () => candiedFruit],
  ['tart tarts', basket, 'pie'],
  ['rice-cake', basket, 'rice-cracker'],
  ['cupcake muffin', portionOf, 'cupcake'],
  ['custard pudding dessert sweets', singleOf, 'custard'],
  ['shaved-ice', singleOf, 'shaved-ice'],
  ['ice-cream icecream sundae gelato', singleOf, 'ice-cream'],
  ['cone', singleOf, 'soft-ice-cream'],
  ['mooncake', basket, 'moon-cake'],
  ['steak meat', portionOf, 'cut-of-meat'],
  ['beer', singleOf, 'beer-mug'],
  ['wine', singleOf, 'wine-glass'],
  ['pharmacy medicine drug drugs pill pills', singleOf, 'pill'],
  ['mask masks', singleOf, 'face-with-medical-mask'],
  ['bandage', singleOf, 'adhesive-bandage'],
  ['flower flowers florist bouquet', singleOf, 'bouquet'],
  ['rose roses rose-bouquet', singleOf, 'rose'],
  ['sunflower sunflower-bouquet', singleOf, 'sunflower'],
  ['supermarket convenience store', singleOf, 'shopping-cart'],
  ['tissue paper', singleOf, 'roll-of-paper'],
  ['laundry', singleOf, 't-shirt'],
  ['haircut barber salon', singleOf, 'scissors'],
  ['print printing', singleOf, 'printer'],
  ['parcel express courier', singleOf, 'package'],
  ['cat', singleOf, 'cat-face'],
  ['dog-bone', singleOf, 'bone'],
  ['dog-toy-ball', singleOf, 'tennis'],
  ['pet pets dog', singleOf, 'dog-face'],
  ['gift gifts', singleOf, 'wrapped-gift'],
  ['coupon voucher', singleOf, 'admission-tickets'],
]

/**
 * Fits portion, which takes one icon, to the list that rows of things pass, and drops further
 * icons. It must stay a function declaration: things uses it further up while the module loads,
 * and a const would not be ready by then.
 */
function portionOf([icon]: string[]) {
  return portion(icon)
}

/**
 * Does the same for single, and is a declaration for the same reason.
 */
function singleOf([icon]: string[]) {
  return single(icon)
}

/**
 * Compares whole words, so pot does not match hotpot. Entries with a hyphen, such as
 * fried-chicken, can match only when the caller passes a name unsplit, as thingNamed does.
 */
const among = (list: string, words: string[]) => {
  const known = list.split(' ')
  return words.some(word => known.includes(word))
}

/**
 * Stands in when a name tells how a dish is served but not what is in it. A serving without a row
 * here gets pork, egg and greens from garnish.
 */
const usual: Partial<Record<Serving, Bite[]>> = {
  pot: ['beef', 'lotus', 'tofu', 'mushroom', 'ball', 'greens'],
  soup: ['scramble', 'ball', 'greens'],
  skewers: ['beef', 'onion', 'potato'],
}

/** Mostly the ingredients in the dish's name, plus some greens. */
function garnish(bites: Bite[], way?: Serving): Bite[] {
  // Also true for an empty list, so plain noodles count as having no main ingredient.
  const seasoning = bites.every(bite => bite === 'chili' || bite === 'onion')
  // Spicy noodles bring just chili, and become pork, egg, greens and chili.
  if (way && seasoning) return [...(usual[way] ?? ['pork', 'egg', 'greens']), ...bites]
  // A pot gets more variety: beef gives beef twice, then lotus, mushroom and greens.
  if (way === 'pot') return [...bites, ...bites, 'lotus', 'mushroom', 'greens']
  // Repeating the named bites keeps them ahead of the extra one: beef noodle gives beef three
  // times and greens once.
  return [...bites, ...bites, ...bites, way === 'skewers' ? 'onion' : 'greens']
}

/**
 * Gives undefined when no word tells of food, which lets subject go on to the icons.
 */
function dishOf(words: string[]): Draw | undefined {
  // A word without a row still counts if it is itself the name of a bite. Repeats are kept, so
  // beef brisket yields beef, beef and carrot.
  const bites = words.flatMap(word => ingredients[word] ?? (isBite(word) ? [word] : []))
  // Wonton noodles are served as noodles, because that row stands before soup.
  const way = ways.find(([, list]) => among(list, words))?.[0]
  // A way of serving is enough by itself, since garnish then supplies the bites.
  if (!way && !bites.length) return undefined
  const filling: Filling = {
    bites: garnish(bites, way),
    sauce: sauces.find(([, list]) => among(list, words))?.[0] ?? brown,
  }
  // A dish whose name has no serving word, such as kungpao chicken, goes on a plate.
  return dice => table(dice, servings[way ?? 'plate'](dice, filling))
}

/** The icon whose name shares the most words with the path. The shorter name wins a tie. */
export function iconFor(words: string[]): string | undefined {
  // Counts how many parts of an icon's name occur among the words: for hot and beverage,
  // hot-beverage scores 2 and hot-dog 1. Equal hits subtract to 0, which lets the length decide.
  const scored = emojiNames()
    .map(name => ({ name, hits: name.split('-').filter(word => words.includes(word)).length }))
    .filter(({ hits }) => hits)
    .toSorted((a, b) => b.hits - a.hits || a.name.length - b.name.length)
  // With no hit the list is empty and the result undefined, which subject checks for.
  return scored[0]?.name
}

/**
 * Each phrase must contain a serving word or an ingredient, because subject calls the result of
 * dishOf without checking it.
 */
const favourites = ['beef noodle', 'hot pot', 'chicken rice', 'kungpao', 'dumplings', 'tomato egg']

/**
 * Marks names that mean a cooked dish. Without it, tomato egg soup would match the row for
 * tomatoes and show a basket.
 */
const served = new Set(
  'noodle noodles rice soup skewer skewers pot dumplings wonton salad congee bun'.split(' '),
)

/**
 * Takes the name unsplit and in its own case. This lets rice-ball find its row although rice is
 * among the served words.
 */
const thingNamed = (name: string) => things.find(([list]) => among(list, [name]))

/**
 * The first row with any of the words wins, so a fruit cake shows a basket of fruit.
 */
const thingWith = (words: string[]) =>
  words.some(word => served.has(word)) ? undefined : things.find(([list]) => among(list, words))

/** What a name like "beef-noodle-soup" shows: a laid table, a drink, a basket or a thing. */
export function subject(name: string): Draw {
  // Whatever is not a letter from a to z merely parts words, so beef-noodle-2 is read as the same
  // dish as beef-noodle.
  const words = name.toLowerCase().split(/[^a-z]+/)
  const isDrink = words.some(word => drinkWords.has(word))
  // The whole name goes first, ahead of the tests for drinks and served dishes.
  const thing = thingNamed(name) ?? (isDrink ? undefined : thingWith(words))
  if (thing) {
    const [, show, ...icons] = thing
    return show(icons)
  }
  if (isDrink) return drink(drinks.find(([, list]) => among(list, words))?.[0] ?? milkTea)
  const dish = dishOf(words)
  if (dish) return dish
  const icon = iconFor(words)
  // The favourite is picked inside the returned function because there are no dice before that.
  // The same dice then draw it.
  return icon ? single(icon) : dice => dishOf(dice.pick(favourites).split(' '))!(dice)
}
