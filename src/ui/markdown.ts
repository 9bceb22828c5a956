import MarkdownIt from 'markdown-it'

const markdown = new MarkdownIt({ linkify: true, breaks: true })

export const toHtml = (text: string): string => markdown.render(text)
