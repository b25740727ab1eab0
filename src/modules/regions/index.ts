import { reactive } from 'vue'
import { getZoneByPid } from '@/api/api-list'
import { latest } from '@/common/loading'
import { same } from '@/common/values'
import type { Code } from '@/store/types'

/** A province, a city or a district. */
export interface RegionNode {
  id: Code
  name: string
}

declare module '@/api/replies' {
  interface Replies {
    '/zone/getZoneByPid': RegionNode[] | null
  }
}

/** The regions inside another (0 gives the provinces); undefined if the request fails. */
async function under(pid: Code) {
  const reply = await getZoneByPid({ pid }).catch(() => undefined)
  return reply?.status === 1 ? (reply.data ?? []) : undefined
}

/**
 * The columns of a region picker. Each lists the regions inside the one chosen in the previous
 * column, and begins at a known region if it has one.
 */
export function useRegions(depth: number, known: readonly RegionNode[] = []) {
  const asked = latest()

  const regions = reactive({
    columns: Array.from({ length: depth }, (): RegionNode[] => []),
    /** The id chosen in each column. */
    chosen: [] as Code[],
    /** "complete" once all columns have loaded for the current choice. */
    state: 'loading' as 'loading' | 'failed' | 'complete',

    load: () => fill(0, 0),

    /** Reloads the columns to the right of the one whose choice changed. */
    follow(column: number) {
      if (column < depth - 1) return fill(column + 1, regions.chosen[column])
    },

    /** The chosen regions. For a city without districts, the list ends with the city. */
    picked: () =>
      regions.columns.flatMap((nodes, column) =>
        nodes.filter(({ id }) => same(id, regions.chosen[column])),
      ),
  })

  async function fill(first: number, parent: Code) {
    const isNewest = asked()
    regions.state = 'loading'
    regions.columns.fill([], first)
    let pid: Code | undefined = parent
    for (let column = first; column < depth && pid !== undefined; column++) {
      const nodes: RegionNode[] | undefined = await under(pid)
      if (!isNewest()) return
      if (!nodes) {
        regions.state = 'failed'
        return
      }
      regions.columns[column] = nodes
      pid = (nodes.find(({ id }) => known.some(region => same(region.id, id))) ?? nodes[0])?.id
      // The wheels don't notice a change inside the list.
      regions.chosen = [...regions.chosen.slice(0, column), pid ?? '']
    }
    regions.state = 'complete'
  }

  regions.load()
  return regions
}
