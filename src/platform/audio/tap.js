/* An audio worklet that hands on the microphone's samples. It runs on the audio thread. */
registerProcessor(
  'tap',
  class extends AudioWorkletProcessor {
    process([[heard]]) {
      if (heard) this.port.postMessage(heard.slice())
      return true
    }
  },
)
