import { expect, test } from 'vitest';
import { KnowledgeID } from '#client/forServer/tables.ts';
import { countOf } from '../goods.ts';
import { Guest } from '../guest.ts';
import { openServer } from '../open.ts';
import { addFields } from './testing.ts';

const BOOK = 14_001;
const FIELD = { posX: 80, posY: 65 };
const { FarmKnowledge, AnimalKnowledge, FabricateKnowledge } = KnowledgeID;

function farmer() {
  const server = openServer();
  const guest = new Guest(server, 'farmer');
  guest.send('manage_hall_cmd', 'C2S_MODIFY_MANAGE_NAME', { type: 3, name: '桃花源' });
  const data = <T>(read: () => T): T => server.run(read);
  const read = (subId: number, count: number, proId = BOOK) => {
    guest.send('manage_hall_cmd', 'C2S_KNOWLEDGE_LEVEL', { subId, proId, count });
    return guest.last('manage_hall_cmd', 'S2C_KNOWLEDGE_LEVEL')!;
  };
  return { guest, data, read };
}

test('planting brings knowledge, which shortens the waiting time', () => {
  const { guest, data } = farmer();
  data(() => addFields(guest.player));
  data(() => (guest.player.data('knowledge')[FarmKnowledge] = 998));
  const minutes = (): number => {
    guest.send('manage_plant_cmd', 'C2S_PLANT', { plantId: 1, pos: FIELD });
    return data(() => {
      const [key, crop] = Object.entries(guest.player.data('crops'))[0]!;
      delete guest.player.data('crops')[key];
      return (crop.end - crop.start) / 60_000;
    });
  };
  expect(minutes()).toBe(2);
  expect(guest.last('manage_hall_cmd', 'S2C_KNOWLEDGE_INFO')!.abilityInfo).toMatchObject({
    subId: FarmKnowledge,
    oldLv: 1,
    level: 2,
    exper: 1000,
    reward: [{ id: 50, cnt: 50_000 }],
  });
  expect(minutes()).toBe(1.9);
});

test('uses up no more books than there are levels to learn', () => {
  const { guest, data, read } = farmer();
  data(() => (guest.player.data('bag')[BOOK] = 10));
  expect([read(AnimalKnowledge, 11).errCode, read(AnimalKnowledge, 0).errCode, read(9, 1).errCode]).toEqual([1, 2, 2]);
  expect(read(AnimalKnowledge, 1, 50).errCode).toBe(2);
  data(() => (guest.player.data('knowledge')[AnimalKnowledge] = 99_920));
  expect(read(AnimalKnowledge, 10).abilityInfo).toMatchObject({ oldLv: 4, level: 5, exper: 100_000 });
  expect(data(() => countOf(guest.player, BOOK))).toBe(8);
  expect(read(AnimalKnowledge, 1).errCode).toBe(2);
  data(() => (guest.player.data('bag')[BOOK] = 100));
  // Two levels at once, with the sum of their beans.
  expect(read(FabricateKnowledge, 100).abilityInfo).toMatchObject({ level: 3, reward: [{ id: 50, cnt: 150_000 }] });
});
