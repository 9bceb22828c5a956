import { ref } from 'vue'

/** The height of the on-screen keyboard, in pixels. */
export const keyboard = ref(0)
