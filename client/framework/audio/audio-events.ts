declare global {
  interface HubEvents {
    /** The player has switched music on or off. */
    MusicSwitch: [on: boolean];
    /** The same for all other sounds. */
    SoundSwitch: [on: boolean];
  }
}

/** Where the two switches are stored. */
export const AudioEnum = {
  MusicStorage: 'MusicStorage',
  SoundStorage: 'SoundStorage',
} as const;
