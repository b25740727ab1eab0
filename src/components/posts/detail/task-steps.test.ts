// @vitest-environment happy-dom
import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { readPost } from '@/modules/posts'
import TaskSteps from './task-steps.vue'

it('names only the present state, and forgets it once the task has gone on', async () => {
  const task = (status: number, task_status: number) => ({
    post: readPost({ status, task_status }),
  })
  // One mounted component passes through all three states, since a fresh one each time could not
  // prove that an earlier label is dropped.
  const steps = mount(TaskSteps, { props: task(10, 10) })
  const labels = () => steps.findAll('li').map(step => step.text())
  expect(labels()).toEqual(['待审核', '进行中', '已完成'])
  await steps.setProps(task(20, 20))
  expect(labels()).toEqual(['待接单', '进行中', '已完成'])
  // The last label changes to the refund, while the first keeps its usual wording.
  await steps.setProps(task(50, 102))
  expect(labels()).toEqual(['待接单', '进行中', '已退款'])
})
