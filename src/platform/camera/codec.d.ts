/**
 * Lets TypeScript accept this import, whose exports then have type `any`.
 */
declare module '@cornerstonejs/codec-libjpeg-turbo-8bit/wasmjs'
