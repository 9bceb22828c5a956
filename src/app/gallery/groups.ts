/*
 * Maps the key of each group of controls to the component that draws it. `gallery.test.ts` mounts
 * every entry by its key, so a group added here is tested as well.
 */
import type { Component } from 'vue'
import Community from './Community.vue'
import Content from './Content.vue'
import Files from './Files.vue'
import Forms from './Forms.vue'
import Hints from './Hints.vue'
import Kit from './Kit.vue'
import Lists from './Lists.vue'
import Look from './Look.vue'
import Orders from './Orders.vue'
import Over from './Over.vue'
import Records from './Records.vue'

export const groups: Record<string, Component> = {
  Pages_and_lists: Lists,
  Content,
  Forms,
  The_kit: Kit,
  Pictures_and_files: Files,
  People_and_records: Records,
  Order_pages: Orders,
  What_people_write: Community,
  Hints_and_order: Hints,
  Over_a_page: Over,
  Look,
}
