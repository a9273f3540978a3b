export const Language = { zh_CN: 'zh-CN', en_US: 'en-US' } as const;
export type Language = (typeof Language)[keyof typeof Language];
