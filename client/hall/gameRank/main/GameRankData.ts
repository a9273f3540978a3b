// The card game's leaderboards from the web API. The data is cached for as long as the program runs.

import { answerOf, readWeb } from '#client/src/net/ask.ts';
import { httpSend } from '#client/src/net/http/HttpSend.ts';
import { logger } from '#engine/log.ts';
import { RankBoard, SUCCESS } from '#protocol/numbers.ts';
import type { Ranked, RankFigures, WebPayload } from '#protocol/webApi.ts';

const log = logger('lobby');

type Reply = WebPayload<'VizWx.wordRank'>;
export type RankRow = Reply['list'][number];
export type OwnRank = Omit<Ranked, 'uid' | 'skin'> & { uid?: number; skin?: number; rankInfo: Partial<RankFigures> };

interface Pages {
  now: number;
  present: Set<number>;
}

const LOADING = 401;
const PRESENT = 402;
const NO_REPLY = 403;
const REFUSED = 404;
const OUTDATED = 405;

const noPages = (): Pages => ({ now: 1, present: new Set() });

const byRank = (a: RankRow, b: RankRow): number => a.userinfo.rank - b.userinfo.rank;

export class _GameRankData {
  coinList: RankRow[] = [];
  gradeList: RankRow[] = [];
  titleList: RankRow[] = [];
  /** The last reply. Its own `list` stays empty, since the rows are kept in the lists above. */
  rankDtCache: Omit<Reply, 'myRank'> & { myRank: OwnRank } = {
    endTime: '',
    myRank: {
      rank: 0,
      nickname: '',
      faceUrl: '',
      headDecorate: 0,
      passport: 0,
      card: { id: 0, level: 0 },
      rankInfo: {},
    },
    pageInfo: { currentPage: 0, pageSize: 0, pageCount: 0 },
    seasonTips: { season: 1, endtTime: '', reward: [] },
    list: [],
  };
  /** The selected player. */
  curSelectId = 0;
  readonly gradeName = ['青铜', '白银', '黄金', '铂金', '钻石', '星耀', '王者', '荣耀王者'];

  private readonly pages: Record<RankBoard, Pages> = {
    [RankBoard.Beans]: noPages(),
    [RankBoard.Grades]: noPages(),
    [RankBoard.Titles]: noPages(),
  };
  /** The board of the latest request. */
  private board = RankBoard.Beans;
  /** The boards whose first or next page is loading. */
  private loadingFirst: RankBoard | null = null;
  private loadingPage: RankBoard | null = null;

  /** The page that was requested last. */
  get nowPage(): number {
    return this.pages[this.board].now;
  }

  listOf(board: RankBoard): RankRow[] {
    return { [RankBoard.Beans]: this.coinList, [RankBoard.Grades]: this.gradeList, [RankBoard.Titles]: this.titleList }[
      board
    ];
  }

  private setList(board: RankBoard, rows: RankRow[]): void {
    rows.sort(byRank);
    if (board === RankBoard.Beans) this.coinList = rows;
    else if (board === RankBoard.Grades) this.gradeList = rows;
    else this.titleList = rows;
  }

  /** Loads a board again, starting with one of its pages. */
  async initRankData(board: RankBoard, page: number, pageSize: number): Promise<{ suc: boolean; msg: string }> {
    if (this.loadingFirst === board) return { suc: false, msg: '' };
    this.loadingFirst = board;
    const value = await readWeb(this, () => httpSend.wordRank(board, page, pageSize), {}, { silence: '' });
    const isWanted = this.loadingFirst === board;
    if (isWanted) this.loadingFirst = null;
    if (!value) return { suc: false, msg: '' };
    if (!isWanted) {
      log.warn('展示列表类型已经发生改变:', board);
      return { suc: false, msg: '' };
    }
    this.board = board;
    this.pages[board] = { now: page, present: new Set([page]) };
    const { endTime, myRank, pageInfo, seasonTips, list } = value;
    if ('reward' in seasonTips) seasonTips.reward.reverse();
    Object.assign(this.rankDtCache, { endTime, myRank, pageInfo, seasonTips });
    this.setList(board, list);
    return { suc: true, msg: '' };
  }

  /** Loads the next page of a board. After a failure the same page can be requested again. */
  async updateRankData(
    board: RankBoard,
    page: number,
    pageSize: number,
  ): Promise<{ suc: boolean; code: number; msg: string }> {
    const fail = (code: number, msg = '') => ({ suc: false, code, msg });
    if (this.loadingPage === board) {
      log.info('正在请求中');
      return fail(LOADING);
    }
    const pages = this.pages[board];
    this.board = board;
    const before = pages.now;
    pages.now = page;
    if (pages.present.has(page)) {
      log.warn(`${page}页的数据已经存在`);
      return fail(PRESENT);
    }
    log.info('请求翻页数据');
    this.loadingPage = board;
    const reply = await httpSend.wordRank(board, page, pageSize);
    const isWanted = this.loadingPage === board && this.pages[board] === pages;
    if (this.loadingPage === board) this.loadingPage = null;
    const { value: data, err: why } = answerOf(reply, {}, { silence: '' });
    if (!data || !isWanted) pages.now = before;
    if (!data) return fail(reply.dt.res ? REFUSED : NO_REPLY, why);
    if (!isWanted) {
      log.warn('刷新列表类型已经发生改变:', board);
      return fail(OUTDATED);
    }
    pages.present.add(page);
    Object.assign(this.rankDtCache, { myRank: data.myRank, pageInfo: data.pageInfo });
    this.setList(board, [...this.listOf(board), ...data.list]);
    return { suc: true, code: SUCCESS, msg: '' };
  }
}

export const GameRankDataCrl = new _GameRankData();
