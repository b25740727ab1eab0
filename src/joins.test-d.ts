/** Mistakes that the compiler must refuse. Nothing here is run: the type check is the test. */
import { callPagesFun, callPagesFun1, goto, goto1, rgoto, wgoto } from '@/common/fun'
import { route } from '@/common/route'
import { offerMethods, useQuery } from '@/common/screen'
import { t } from '@/locales'
import type { Address } from '@/modules/address'
import { push } from '@/platform/stack/stack'

goto('/pages/user/set')
// @ts-expect-error a misspelt path
goto('/pages/user/sett')
// @ts-expect-error a misspelt path
route('/pages/shop/shops', {})
// @ts-expect-error a query built by hand
goto1('/pages/shop/shop?shop_id=1')
// @ts-expect-error a screen without the query that it needs
rgoto('/pages/shop/shop')
// @ts-expect-error any text
wgoto(location.hash)
// @ts-expect-error any text
push(location.hash)

const misspelt = { cat_id: 2 }
goto(route('/pages/shop/shop', { shop_id: 1, cate_id: 2, is_share: true }))
// @ts-expect-error a missing key
route('/pages/shop/shop', { cate_id: 2 })
// @ts-expect-error an unknown key, even in a spread
route('/pages/shop/shop', { shop_id: 1, ...misspelt })
// @ts-expect-error a word that the screen doesn't know
route('/pages/shop/shop', { shop_id: 1, scene: 'scan' })
// @ts-expect-error a screen that takes no query
route('/pages/user/set', { id: 1 })

const query = useQuery<'/pages/shop/shop'>()
String(query.shop_id ?? query.zone_id ?? useQuery().is_share)
// @ts-expect-error a key of another screen
String(query.good_id)
// @ts-expect-error a key read without naming the screen
String(useQuery().shop_id)
// @ts-expect-error a pasted address may lack even what openers must give
query.shop_id.trim()

callPagesFun('setOrderRemark', { kind: 'text' })
// @ts-expect-error a misspelt method
callPagesFun('setRemark', { kind: 'text' })
// @ts-expect-error an argument of another kind
callPagesFun1('setAddress', { kind: 'text' })
// @ts-expect-error a misspelt method
offerMethods({ setAdress() {} })
// @ts-expect-error a method that can't take all that a chooser may hand back
offerMethods({ setAddress: (address: Address) => address.remarks })

t('baoCun')
// @ts-expect-error a key that the table lacks
t('baoChun')
