/* Runs beside the sound itself: hands on what the microphone hears. */
registerProcessor(
  'tap',
  class extends AudioWorkletProcessor {
    process([[heard]]) {
      if (heard) this.port.postMessage(heard.slice())
      return true
    }
  },
)
