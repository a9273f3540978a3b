/** Props that players throw at another seat. */
export enum EmojiID {
  Egg = 1,
  Slipper = 2,
  Bomb = 3,
  Rose = 4,
  Tea = 5,
  Brick = 6,
  WaterGun = 7,
  Egg_Super = 8,
  Slipper_Super = 9,
  Bomb_Super = 10,
  Rose_Super = 11,
  Tea_Super = 12,
  Brick_Super = 13,
  WaterGun_Super = 14,
}
