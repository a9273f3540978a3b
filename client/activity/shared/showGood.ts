export * from '#client/src/common/showGood.ts';
