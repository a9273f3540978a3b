import { farm } from '#client/core/data/farm.ts';
import { val } from '#client/framework/reactive/react-index.ts';
import { buildingConfigTable } from '../../../generated/BuildingConfigTable/BuildingConfigTable.ts';
import { BuildType } from '../../../generated/BuildingConfigTable/BuildingConfigType.ts';

/** The farm's population and its limit. */
export class ManorStaff {
  @val nowStaffCount = 0;
  @val maxStaffCount = 10;
  @val maxAllStaffCount = 100;

  refreshStaffCount(now: number, max: number): void {
    this.nowStaffCount = now;
    this.maxStaffCount = max;
  }

  /** Population that houses under construction will add. */
  nowBuildingStaffCount(): number {
    return this.sum(BuildType.House, 'population');
  }

  /** How much community buildings under construction will raise the limit. @outside */
  nowBuildMaxStaffCount(): number {
    return this.sum(BuildType.Community, 'populationCeiling');
  }

  private sum(buildType: BuildType, column: 'population' | 'populationCeiling'): number {
    const items = farm.map?.getItemsByTypeAndState(buildType) ?? [];
    return items.reduce((sum, { type }) => sum + (buildingConfigTable.getBuildDataByType(type)?.[column] ?? 0), 0);
  }
}
