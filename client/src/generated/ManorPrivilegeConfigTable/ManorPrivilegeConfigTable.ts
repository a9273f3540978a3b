import { R } from '../../../core/common/reference/R.ts';
import type { RowOf } from '../../../framework/config/ConfigType.ts';
import { JsonMapConfigTable } from '../../../framework/config/JsonMapConfigTable.ts';
import type { ManorPrivilegeConfigType } from './ManorPrivilegeConfigType.ts';

export type Privilege = RowOf<ManorPrivilegeConfigType>;

export class ManorPrivilegeConfigTable extends JsonMapConfigTable<ManorPrivilegeConfigType> {
  constructor() {
    super(R['gameJson-assets'].configs.cfg_manorPrivilege, 'privilegeId');
  }

  getPrivilegeFromType(source: number): (Privilege & { unLockState: number })[] {
    return this.getPrivilegeFromTypeAllParmter(source).map((row) => ({ ...row, unLockState: 0 }));
  }

  getPrivilegeFromTypeAllParmter(source: number): Privilege[] {
    return [...this.datas.values()].filter(({ privilegeSource }) => privilegeSource === source);
  }

  getDataFormPid(id: number): Privilege | undefined {
    return this.get(id);
  }
}

export const manorPrivilegeConfigTable = new ManorPrivilegeConfigTable();
