import { shallowRef, type Component } from 'vue'
import * as core from './core'

export type IconName = keyof typeof core | keyof typeof import('./more')

const more = shallowRef<Record<string, Component>>()
let asked = false

/** The drawing of an icon. One that hasn't been loaded yet comes a moment later by itself. */
export function iconOf(name: IconName): Component | undefined {
  const icon = (core as Record<string, Component>)[name] ?? more.value?.[name]
  if (!icon && !asked) void loadIcons()
  return icon
}

/** Fetches the icons that didn't come with the start; the shell calls it when the phone has nothing else to do. */
export async function loadIcons(): Promise<void> {
  asked = true
  try {
    more.value = { ...(await import('./more')) }
  } catch {
    asked = false
  }
}
