/** A small web page of the maker, which people open on another phone. */
export const sheet = (
  title: string,
  body: string,
) => `<!doctype html><html lang="zh-CN"><meta charset="utf-8">
<meta name="viewport" content="width=device-width"><title>${title}</title>
<style>html{color-scheme:only light}body{margin:0 auto;max-width:430px;padding:24px;font:16px/1.6 system-ui,sans-serif;color:#1c2333}
h1{font-size:22px}p{color:#5b6577}fieldset{border:0;padding:0;margin:24px 0}
label{display:block;padding:12px 0;border-bottom:1px solid #e6e9ef}input{width:20px;height:20px;vertical-align:-4px}
input.text{height:48px;margin-top:6px}
textarea,input.text{box-sizing:border-box;width:100%;padding:12px;border:1px solid #cfd5e0;border-radius:8px;font:inherit}
button{width:100%;height:48px;margin-top:24px;border:0;border-radius:24px;background:#267ef0;color:#fff;font:inherit}
</style><h1>${title}</h1>${body}</html>`
