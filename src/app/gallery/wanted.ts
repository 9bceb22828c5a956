import type { InjectionKey, Ref } from 'vue'

/** What somebody looks for in the gallery. */
export const wantedKey: InjectionKey<Ref<string>> = Symbol('wanted')
