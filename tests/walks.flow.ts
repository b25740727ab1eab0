import { describe, it } from 'vitest'
import { checkout } from './walks/checkout'
import { errand } from './walks/errand'
import { posts } from './walks/posts'
import { dice, take } from './walks/walk'

const STEPS = 10

const kinds = { checkout, errand, posts }

const walks = Number(process.env.WALKS) || 3
const seeds = Array.from({ length: walks }, (_, at) => at + 1)

describe.each(Object.entries(kinds))(
  'what is shown at the %s is what was chosen last',
  (_, begin) => {
    it.each(seeds)('on walk %i', async seed => {
      const fate = dice(seed)
      try {
        await take(await begin(fate), fate, STEPS)
      } catch (error) {
        console.log(`Walk ${seed}: ${fate.trail.join(', ')}`)
        throw error
      }
    })
  },
)
