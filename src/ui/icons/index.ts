import type { IconNode } from 'lucide'
import { shallowRef } from 'vue'
import * as core from './core'
import { outline } from './outline'

export type IconName = keyof typeof core | keyof typeof import('./more')

const more = shallowRef<Record<string, IconNode>>()
let asked = false
const outlines = new Map<IconNode, string>()

/** The SVG path of an icon. One that hasn't been loaded yet appears as soon as it is. */
export function iconOf(name: IconName): string | undefined {
  const drawing = (core as Record<string, IconNode>)[name] ?? more.value?.[name]
  if (!drawing) {
    if (!asked) void loadIcons()
    // The compiler finds wrong names, except where a name was cast.
    else if (more.value) console.error(`There is no icon "${name}", see src/ui/icons`)
    return undefined
  }
  const known = outlines.get(drawing) ?? outline(drawing)
  outlines.set(drawing, known)
  return known
}

/** Loads the icons that aren't part of the start; the shell calls it when the phone is idle. */
export async function loadIcons(): Promise<void> {
  asked = true
  try {
    more.value = { ...(await import('./more')) }
  } catch {
    asked = false
  }
}
