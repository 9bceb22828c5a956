import type * as vant from 'vant/es'
import type { ObjectDirective } from 'vue'

/** Every control of the UI kit by its tag, `<van-button>`; the build imports those that a template uses. */
type Kit = {
  [Name in keyof typeof vant as Name extends Capitalize<Name> ? `Van${Name}` : never]: (typeof vant)[Name]
}

declare module 'vue' {
  // eslint-disable-next-line @typescript-eslint/no-empty-object-type -- all members are the kit's
  interface GlobalComponents extends Kit {}
  interface GlobalDirectives {
    vHtml: ObjectDirective
  }
}
