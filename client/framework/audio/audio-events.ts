declare global {
  interface HubEvents {
    /** The player has switched music on or off. */
    MusicSwitch: [on: boolean];
    /** The same for all other sounds. */
    SoundSwitch: [on: boolean];
  }
}

/** Where the two switches and the player's sex are stored, and what the switches are called. */
export const AudioEnum = {
  MusicStorage: 'MusicStorage',
  SoundStorage: 'SoundStorage',
  MusicSwitch: 'music_quote',
  SoundSwitch: 'sound_quote',
  SexStorage: 'sexStorage',
} as const;
