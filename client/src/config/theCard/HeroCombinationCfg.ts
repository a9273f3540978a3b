/** Name and pictures of a set of hero cards; "" if there is no picture. */
export interface HeroCbtEntry {
  readonly name: string;
  readonly spfUrl: string;
  readonly txtUrl: string;
}

const entry = (name: string, code = ''): HeroCbtEntry => ({
  name,
  spfUrl: code && `combination/com_${code}`,
  txtUrl: code && `combinationtxt/txt_${code}`,
});

/** Sets of hero cards by id. */
export const HeroCbtCfg: Readonly<Record<number, HeroCbtEntry>> = {
  1: entry('五虎上将', 'hu'),
  2: entry('天下无双'),
  3: entry('桃园结义', 'yuan'),
  4: entry('东吴都督'),
  5: entry('卧龙凤雏'),
  6: entry('江东二乔'),
  7: entry('孙氏父子'),
  8: entry('黄天当立', 'tian'),
  9: entry('河北双雄'),
  10: entry('南蛮夫妇'),
  11: entry('虎痴恶来'),
};
