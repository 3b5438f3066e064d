/** The picker's localised strings. English is used if none are provided. */
import { type BuildContext, inherited } from '@/toolkit';

const TEXTS = {
  en: { cancelText: 'Cancel', confirmText: 'Confirm', ampm: ['AM', 'PM'] },
  zh: { cancelText: '取消', confirmText: '确定', ampm: ['上午', '下午'] },
  ko: { cancelText: '취소', confirmText: '확인', ampm: ['오전', '오후'] },
  it: { cancelText: 'Annulla', confirmText: 'Conferma', ampm: ['AM', 'PM'] },
  ar: { cancelText: 'إلغاء الأمر', confirmText: 'تأكيد', ampm: ['صباحاً', 'مساءً'] },
  fr: { cancelText: 'Annuler', confirmText: 'Confirmer', ampm: ['Matin', 'Après-midi'] },
  es: { cancelText: 'Cancelar', confirmText: 'Confirmar', ampm: ['AM', 'PM'] },
  tr: {
    cancelText: 'İptal',
    confirmText: 'Onay',
    ampm: ['ÖÖ', 'ÖS'],
    months: ['Oca', 'Şub', 'Mar', 'Nis', 'May', 'Haz', 'Tem', 'Ağu', 'Eyl', 'Eki', 'Kas', 'Ara'],
    monthsLong: [
      ...['Ocak', 'Şubat', 'Mart', 'Nisan', 'Mayıs', 'Haziran'],
      ...['Temmuz', 'Ağustos', 'Eylül', 'Ekim', 'Kasım', 'Aralık'],
    ],
  },
};

type Texts = (typeof TEXTS)['en'] & { months?: string[]; monthsLong?: string[] };

export class PickerLocalizations {
  /** Provides the strings to descendant pickers. */
  static readonly scope = inherited<PickerLocalizations>();
  private static readonly _static = new PickerLocalizations();

  constructor(private readonly _language: keyof typeof TEXTS = 'en') {}

  static of(context: BuildContext): PickerLocalizations {
    return PickerLocalizations.scope.of(context) ?? PickerLocalizations._static;
  }

  getItem<K extends keyof Texts>(key: K): Texts[K] {
    return (TEXTS[this._language] as Texts)[key];
  }

  get ampm(): string[] {
    return this.getItem('ampm');
  }
}
