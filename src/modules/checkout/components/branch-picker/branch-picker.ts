import { ChangeDetectionStrategy, Component, DestroyRef, inject, input, model, signal } from '@angular/core';
import { firstValueFrom, Observable } from 'rxjs';
import { Choice } from '@/components/form/choice';
import { Picker } from '@/components/form/picker';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { Subsidiary } from '@/modules/orders/model/subsidiary';
import { SubsidiaryService } from '@/modules/orders/providers/subsidiary-service';
import { Navigation } from '@/platform/navigation/navigation';
import { PressGuard } from '@/util/press-guard';

type Level = 'province' | 'canton';

/** Chooses a postal branch by its province and canton. What stands between its tags shows below them. */
@Component({
  selector: 'app-branch-picker',
  imports: [Choice, Picker],
  templateUrl: './branch-picker.html',
  styleUrl: './branch-picker.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class BranchPicker {
  private readonly destroyRef = inject(DestroyRef);
  private readonly navigation = inject(Navigation);
  private readonly subsidiaries = inject(SubsidiaryService);
  private readonly viewUtils = inject(ViewUtils);

  readonly provinceLabel = input('Provincia');
  readonly cantonLabel = input('Cantón');
  /** With the names of the chosen province and canton. */
  readonly branch = model<Subsidiary | null>(null);
  /** Set when the customer wants to go on without a branch: marks the field that comes next. */
  readonly isMissed = model(false);

  protected readonly province = signal<string | null>(null);
  readonly canton = signal<string | null>(null);
  /** Null until those of the canton have arrived. */
  readonly branches = signal<Subsidiary[] | null>(null);

  private readonly presses = new PressGuard();
  private readonly lists: Record<Level, Subsidiary[]> = { province: [], canton: [] };

  protected selectProvince(): Promise<void> {
    return this.presses.run(async () => {
      const province = await this.find('province', this.subsidiaries.getProvinces());
      if (!province) return;
      this.province.set(province);
      this.lists.canton = [];
      this.moveTo(null);
    });
  }

  protected selectCanton(): Promise<void> {
    return this.presses.run(async () => {
      const province = this.province();
      if (!province) {
        this.isMissed.set(true);
        return this.viewUtils.tell('messages.chooseProvince');
      }
      const canton = await this.find('canton', this.subsidiaries.getCantons(province));
      if (!canton) return;
      this.moveTo(canton);
      const branches = await this.read(this.subsidiaries.getSubsidiaries(province, canton), 'code');
      this.branches.set(branches?.map((branch) => ({ ...branch, province, canton })) ?? null);
    });
  }

  private moveTo(canton: string | null): void {
    this.isMissed.set(false);
    this.canton.set(canton);
    this.branches.set(null);
    this.branch.set(null);
  }

  /** Resolves to the name that the customer has picked. A list that has rows is read only once. */
  private async find(type: Level, request: Observable<Subsidiary[]>): Promise<string | null | undefined> {
    if (this.lists[type].length === 0) {
      const rows = await this.read(request, type);
      if (!rows) return undefined;
      this.lists[type] = rows.sort((one, other) => (String(one[type]) < String(other[type]) ? -1 : 1));
    }
    if (this.destroyRef.destroyed) return undefined;
    const params = { title: 'Seleccione', type, list: this.lists[type] };
    return (await this.navigation.openModal('SubsidiaryFinderPage', params))?.selection?.[type];
  }

  private async read(request: Observable<Subsidiary[]>, key: Level | 'code'): Promise<Subsidiary[] | null> {
    const rows = await this.viewUtils.whileLoading(() => firstValueFrom(request), '').catch(() => null);
    if (!rows) this.viewUtils.tell('messages.noAnswer');
    return rows?.filter((row) => row[key]) ?? null;
  }
}
