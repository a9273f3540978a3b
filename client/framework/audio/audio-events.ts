declare global {
  interface HubEvents {
    /** The player has switched music on or off. */
    MusicSwitch: [on: boolean];
    /** The player has switched sound effects on or off. */
    SoundSwitch: [on: boolean];
  }
}

/** Storage keys of the two switches and the player's sex, and the names that the messages use for the switches. */
export const AudioEnum = {
  MusicStorage: 'MusicStorage',
  SoundStorage: 'SoundStorage',
  MusicSwitch: 'music_quote',
  SoundSwitch: 'sound_quote',
  SexStorage: 'sexStorage',
} as const;
