import { filesIn } from '../uploads/served'

/** The videos in the operator's articles, by name. */
export const videos = filesIn(new URL('videos/', import.meta.url), 'video/mp4')
