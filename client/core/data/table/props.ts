// The player's props at the table.

export interface PropCounter {
  type: number;
  count: number;
  /** In seconds since 1970. */
  endtime: number;
  value: number;
}
const counter = (type: number): PropCounter => ({ type, count: 0, endtime: 0, value: 0 });

/** The player's props in the room, by kind. */
export const newProps = () => ({
  count_double: counter(1),
  count_nolose: counter(2),
  count_supermulitiple: counter(3),
  /** A look at the bottom cards. */
  count_firstlook: counter(4),
  count_cardRecord: counter(5),
  count_propdouble: counter(6),
  keepWin: counter(104),
  friendCardRecord: counter(105),
  friendSuperDouble: counter(109),
  friendFirstLook: counter(113),
});

const propShare = () => ({ type: 1, reward: [{ rtp: 3, tid: 1, num: 5 }], limit: 1, status: 1 });
export const newPropShares = () => ({ 1: propShare(), 2: propShare() });
