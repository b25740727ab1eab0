/*
 * Keeps the posts under one name, with `seed` supplying the first.
 */
import { records } from '../protocol/operator'
import { seed } from './seed'

export const posts = records('posts', seed)
