/*
 * Serves the help articles: one endpoint lists them by category, plus the recommended ones, as id,
 * title and status only; the other returns a single article whole, with `{host}` in its content
 * replaced by the caller's origin and `/oss`.
 */
import { refuse, Reply, type Endpoints } from '../protocol/call'
import { articles, categories, recommended } from './articles'

const entry = ({ id, title, status }: (typeof articles)[number]) => ({ id, title, status })

export default {
  '/home/getHelps': () => {
    const data = categories.map(({ items, ...category }) => ({
      ...category,
      items: items.map(entry),
    }))
    return new Reply({ status: 1, msg: '', data, recommend: recommended.map(entry) })
  },
  '/home/getHelpItem': ({ fields, origin }) => {
    const article = articles.find(({ id }) => String(id) === fields._id)
    if (!article) return refuse('文章不存在')
    return { ...article, content: article.content.replaceAll('{host}', origin + '/oss') }
  },
} satisfies Endpoints
