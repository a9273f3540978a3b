export * from '#client/src/common/watchVideo.ts';
