import type { QueryOf } from './queries'
import type { Path } from './routes'
import type { Screen } from './stack'

/** Forms that are open once for each thing that they are about, which these query values tell. */
const forms: { [P in Path]?: readonly (keyof QueryOf<P>)[] } = {
  '/pages/orders/settlement/settlement': ['shop_id', 'good_id'],
  '/pages/rider/form': ['id', 'of'],
  '/pages/user/address/new-add': ['id', 'kind', 'of'],
  '/pagesClub/club-activity-create': ['club_id'],
  '/pagesCampusInfo/submit-forms': ['id', 'long_id'],
  '/pagesSocialInfo/submit-forms/submit-forms': ['id', 'long_id'],
}

type Opened = Pick<Screen, 'route' | 'query'>

/** Whether two screens are the same form for the same thing. */
export const isSameForm = (one: Opened, other: Opened) =>
  one.route === other.route &&
  Boolean(
    (forms[one.route.path] as readonly string[] | undefined)?.every(
      name => one.query[name] === other.query[name],
    ),
  )
