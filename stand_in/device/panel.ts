/** Renders groups of controls as native browser inputs. */
import type { Control, ControlGroup } from '../host/controls';

export class Panel {
  private readonly _open = new Set(['Device']);
  private _groups: ControlGroup[] = [];

  constructor(private readonly _place: HTMLElement) {}

  show(groups: ControlGroup[]): void {
    this._groups = groups;
    this._place.replaceChildren(element('h1', 'Device and server'), ...groups.map((group) => this._draw(group)));
  }

  private _draw({ title, controls }: ControlGroup): HTMLElement {
    const group = element('details', '', element('summary', title));
    group.open = this._open.has(title);
    group.addEventListener('toggle', () => (group.open ? this._open.add(title) : this._open.delete(title)));
    const list = element('div', '', ...controls.map((control) => this._input(control)));
    list.className = 'controls';
    group.append(list);
    return group;
  }

  private _input(control: Control): HTMLElement {
    switch (control.kind) {
      case 'note':
        return element('p', control.label);
      case 'button': {
        const button = element('button', control.label);
        button.addEventListener('click', () => this._act(button, () => control.press()));
        return button;
      }
      case 'toggle': {
        const box = element('input');
        box.type = 'checkbox';
        box.checked = control.isOn();
        box.addEventListener('change', () => this._act(box, () => control.set(box.checked)));
        return element('label', control.label, box);
      }
      case 'choice': {
        const list = element('select', '', ...control.options.map((option) => element('option', option)));
        list.value = control.chosen();
        list.addEventListener('change', () => this._act(list, () => control.choose(list.value)));
        return element('label', control.label, list);
      }
      case 'text': {
        const field = element('input');
        field.type = 'text';
        field.value = control.text();
        field.addEventListener('change', () => this._act(field, () => control.set(field.value)));
        return element('label', control.label, field);
      }
    }
  }

  /**
   * Runs an action and re-renders every control, since one switch can change others. Errors show beside the control.
   */
  private async _act(control: HTMLElement, action: () => unknown): Promise<void> {
    try {
      await action();
      this.show(this._groups);
    } catch (error) {
      const problem = element('span', String(error));
      problem.className = 'problem';
      control.after(problem);
    }
  }
}

function element<Name extends keyof HTMLElementTagNameMap>(name: Name, text = '', ...children: Node[]) {
  const made = document.createElement(name);
  made.append(text, ...children);
  return made;
}
