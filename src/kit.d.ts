import type * as vant from 'vant/es'
import type { ObjectDirective } from 'vue'

/**
 * Types of the UI kit's components by their tags, such as `<van-button>`; the build imports those that a template
 * uses.
 */
type Kit = {
  [Name in keyof typeof vant as Name extends Capitalize<Name> ? `Van${Name}` : never]: (typeof vant)[Name]
}

declare module 'vue' {
  interface GlobalComponents extends Kit {}
  interface GlobalDirectives {
    vHtml: ObjectDirective
  }
}
