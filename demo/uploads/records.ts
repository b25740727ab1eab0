import { records } from '../protocol/operator'

/** What the app uploaded, by the path under which the image host gives it back. */
export const uploads = records('uploads', () => new Map<string, File>())
