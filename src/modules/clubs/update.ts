import type { Club } from './records'

/** What the server takes to change a club: always the whole of it. */
export const updateOf = (club: Club) => ({
  club_id: club.id,
  name: club.name ?? '',
  intro: club.intro ?? '',
  icon: club.icon ?? '',
  background_images: (club.background_images ?? []).join(','),
  tags: (club.tags ?? []).join(','),
  limit_count: club.limit_count ?? '',
  join_condition: club.join_condition ?? [],
  cate_id: club.cate?.id ?? '',
  status: club.status ?? 0,
})

export type ClubUpdate = ReturnType<typeof updateOf>
