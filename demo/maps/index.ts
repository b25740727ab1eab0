import { Hono } from 'hono'
import { amap } from './amap'
import { qqmap } from './qqmap'
import { drawTile } from './tiles'

/** Stands in for the two public map services and for the tiles of the map view. */
export const maps = new Hono()

maps.route('/amap', amap)
maps.route('/qqmap', qqmap)

maps.get('/tiles/:z{\\d+}/:x{\\d+}/:y{\\d+\\.svg}', c => {
  const [z, x, y] = (['z', 'x', 'y'] as const).map(name => Number.parseInt(c.req.param(name), 10))
  const count = 2 ** z
  if (z > 20 || x >= count || y >= count) return c.notFound()
  return c.body(drawTile(z, x, y), 200, {
    'Content-Type': 'image/svg+xml',
    'Cache-Control': 'public, max-age=86400',
  })
})
