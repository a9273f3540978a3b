import type { Module } from '../server.ts';

const roomCard: Module = (server) => {
  server.greet('roomCard', 'S2C_ROOM_INFO', () => ({
    rInfo: [
      {
        gameType: 100,
        multiple: [1, 2, 5],
        topMultiple: [0, 32, 64, 128],
        pInfo: [{ count: 1 }, { count: 12 }, { count: 18 }],
      },
    ],
  }));
};
export default roomCard;
