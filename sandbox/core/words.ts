/** A few words that no name and no message may hold; the operator's own service knows more. */
const FORBIDDEN = ['外挂', '代练', '刷钻', '加微信', '客服'];

export const isClean = (text: string): boolean => !FORBIDDEN.some((word) => text.replace(/\s/g, '').includes(word));
