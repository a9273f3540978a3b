// The vocabulary of all game modes, and as default export the state that their screens share.

import { LobbyState } from './LobbyState.ts';

export { AudioEnum } from '#client/framework/audio/audio-events.ts';
export * from './kinds.ts';
export * from './labels.ts';
export { ShareMessage } from './shareMessage.ts';

export default LobbyState.getINSTANCE();
