/** The summary pages that the learn tab opens after a unit, a milestone or a level. */
export { UpgradeLevel } from './summary/upgrade_level';
export { UpgradeUnitMilestone } from './summary/upgrade_unit_milestone';
