/*
 * Takes random walks over five kinds of screens, each kind with the same seeds. A failure names
 * its kind, seed and steps, so it can be followed.
 */
import { describe, it } from 'vitest'
import { checkout } from './walks/checkout'
import { errand } from './walks/errand'
import { line } from './walks/line'
import { posts } from './walks/posts'
import { ride } from './walks/ride'
import { dice, take } from './walks/walk'

const kinds = { checkout, errand, line, posts, ride }

/**
 * Unset, zero or not a number gives 2 walks; WALKS=5 gives the seeds 1 to 5.
 */
const walks = Number(process.env.WALKS) || 2
const seeds = Array.from({ length: walks }, (_, at) => at + 1)

describe.each(Object.entries(kinds))('%s: what was done last is shown and sent', (kind, begin) => {
  it.each(seeds)('on walk %i', async seed => {
    const fate = dice(seed)
    try {
      await take(await begin(fate), fate, 10)
    } catch (error) {
      const steps = fate.trail.join(' > ')
      if (error instanceof Error)
        error.message = `${kind}, walk ${seed}: ${steps}\n${error.message}`
      throw error
    }
  })
})
