/** Z-orders of the canvas's children. Scenes, panels and dialogs count up from their value. */
export const zIndex = {
  Shield: 950,
  Toast: 900,
  FlyCoin: 850,
  DebugPanel: 800,
  Nettips: 750,
  Waits: 730,
  Achievement: 710,
  UIDialog: 600,
  UIPanel: 400,
  UIScene: 200,
  InfoWindow: 100,
} as const;
