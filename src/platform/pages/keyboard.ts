import { ref } from 'vue'

/** How much of the screen the keyboard takes, in pixels. */
export const keyboard = ref(0)
