import type { Component } from 'vue'
import Content from './Content.vue'
import Forms from './Forms.vue'
import Lists from './Lists.vue'
import Look from './Look.vue'
import Over from './Over.vue'

export const groups: Record<string, Component> = {
  Pages_and_lists: Lists,
  Content,
  Forms,
  Over_a_page: Over,
  Look,
}
