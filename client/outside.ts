// Code that no screen needs, but host apps, their extensions or the browser's console do. They load it with:
//
//   const { LinkedList, passBuyConfigTable } = await apc.outside();
//
// `audio` and `resCfg` also play sounds that the game itself doesn't use: `audio.playAudio(resCfg.sound.roleMerge)`.

export * from './framework/audio/audio-index.ts';
export * from './framework/i18n/i18n-index.ts';
export * from './framework/i18n/i18n-label.ts';
export * from './framework/notify/notify-system.ts';
export * from './framework/notify/redot-component.ts';
export * from './framework/res/res-type.ts';
export * from './framework/resRelease/resRelease-manager.ts';
export * from './framework/shared/bitmask.ts';
export * from './framework/shared/clone/clone.ts';
export * from './framework/shared/clone/clone-preset.ts';
export * from './framework/shared/pool/pool.ts';
export * from './framework/shared/ref/utils-ref.ts';
export * from './framework/shared/struct/list/linked-list.ts';
export * from './framework/shared/struct/queue/priority-queue.ts';
export * from './framework/shared/task/canceller.ts';
export * from './framework/shared/utils-bitmask.ts';
export * from './framework/shared/utils/AnimUtils.ts';
export * from './framework/shared/utils/ScrollUtils.ts';
export * from './framework/shared/utils/TimerUtils.ts';
export * from './framework/shared/uuid.ts';
export * from './framework/x-game.ts';
export * from './src/common/visual/FrameAction.ts';
export * from './src/common/visual/GameBgView.ts';
export * from './src/common/visual/ShaderAvatar.ts';
export * from './src/common/visual/SweepLightComponent.ts';
export * from './src/config/PropCfg.ts';
export * from './src/framework/resMgr/res-config.ts';
export * from './src/generated/FeedFacProConfigTable/FeedFacProConfigTable.ts';
export * from './src/generated/FeedFactoryConfigTable/FeedFactoryConfigTable.ts';
export * from './src/generated/PassBuyConfigTable/PassBuyConfigTable.ts';
export * from './src/generated/StationOrderConfConfigTable/StationOrderConfConfigTable.ts';
