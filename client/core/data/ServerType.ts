export const ServerType = { WX_TEST: 0, WX_ONLINE: 1, TEST_SLOW: 2 } as const;
export type ServerType = (typeof ServerType)[keyof typeof ServerType];
