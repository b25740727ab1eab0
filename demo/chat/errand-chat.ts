/*
 * Opens a chat group for an errand, with the customer as its member and the runner as its whole
 * staff. Name and topic are taken once, at opening, while staff and stage are functions, so an
 * answer follows the errand's progress at that moment.
 */
import { statusOf } from '../errands/progress'
import type { Errand } from '../errands/records'
import { runnerOf } from '../errands/runners'
import { written, type Operator } from '../protocol/operator'
import { openGroup, type Stage, type Topic } from './records'

const topic = ({ id, created_at, priced, sent, fields }: Errand): Topic => ({
  current_type: 'run',
  id,
  type_name: priced.type.name,
  created_at: written(created_at),
  user_info: { name: fields.name },
  good_list: priced.goods?.lines.map(({ good, quantity }) => ({ title: good.title, quantity })),
  remarks: sent.content ?? '',
})

function stageOf(operator: Operator, errand: Errand): Stage {
  // Checked from the top down: above 40 is over, 30 to 40 brought, exactly 25 on its way, and any
  // other status below 30 still waiting.
  const status = statusOf(errand, operator.now())
  if (status > 40) return 'over'
  if (status >= 30) return 'brought'
  return status === 25 ? 'coming' : 'waiting'
}

/** Opens the chat of an errand's customer with its runner. */
export const openErrandChat = (operator: Operator, errand: Errand) =>
  openGroup(operator, {
    name: errand.priced.type.name,
    members: [errand.uid],
    staff: () => [{ ...runnerOf(errand), role: 'rider' }],
    stage: () => stageOf(operator, errand),
    content: topic(errand),
  })
