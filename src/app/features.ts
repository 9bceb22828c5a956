import type { Component } from 'vue'
import type { Boot } from '@/session'

const bootFiles = import.meta.glob<Boot>('../features/*/boot.ts', { eager: true, import: 'default' })

/** What the features hang into the app's life. */
export const boots: Boot[] = Object.values(bootFiles)

/** The few pages whose code comes with the start, or is found by it. */
export const firstPages: Record<string, Component | (() => Promise<{ default: Component }>)> = Object.assign(
  {},
  ...boots.map((boot) => boot.pages),
)
