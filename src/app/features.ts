import type { Component } from 'vue'
import type { FeatureHooks } from '@/session'

const bootFiles = import.meta.glob<FeatureHooks>('../features/*/boot.ts', { eager: true, import: 'default' })

/** The lifecycle hooks of all features. */
export const boots: FeatureHooks[] = Object.values(bootFiles)

/** The pages whose code is part of the start, or is known to it. */
export const firstPages: Record<string, Component | (() => Promise<{ default: Component }>)> = Object.assign(
  {},
  ...boots.map((boot) => boot.pages),
)
