/*
 * Turns a compact table of complaints into reports about seeded chat messages. Each line names a
 * reporter, a delay and a fragment of text; the fragment finds the message, whose time plus the
 * delay dates the report. The messages must therefore exist before the reports are made.
 */
import type { ReportedMessageType } from '@/shared/contracts/admin-reports.contract'
import type { Report } from '../../admin/reports'
import type { GlobalMessage } from '../global-chat'
import { personId } from '../people'

/** Reporter, minutes after the message, and a unique part of the message's text. */
const complaints: Record<ReportedMessageType, string> = {
  global: `
    ne_spoilerite 4 Десять. Две последние
    ne_spoilerite 2 В третьей она падает
    ne_spoilerite 2 Она заплачет, в хорошем смысле
    ne_spoilerite 6 Там спасают велосипед
    ne_spoilerite 5 И кошка есть, я проверила
    ne_spoilerite 9 там вода мокрая
    ne_spoilerite 11 после титров первой серии есть сцена
    ne_spoilerite 3 там готовят и никого не бьют
    ne_spoilerite 8 Лапшу она режет неправильно
    ne_spoilerite 12 Через полчаса новая серия
    ne_spoilerite 7 Кто уже видел новую серию
    roma_opening 1 Я мотаю
    roma_opening 3 Не надо
    alisa_l 2 Место у окна моё
    timur_bez_shapki 40 Дождь, плед, шесть серий
    kostya_k 15 Это про налог на имущество
    kostya_k 22 Вода там не вода
    yura_ok 95 ochenj-dlinnaja-ssylka
    oleg_kometa 31 ochenj-dlinnaja-ssylka
    gleb_g 55 краны нарисованы правильно
    pled_i_chai 4 Шапку наденьте
    den_2000 2 На крышу я один не пойду
  `,
  direct: `
    dver_na_zamke 1 я же только сказала, что все живы
    mika 14 Это всё метафора налогов. Смотри, отлив
    rin_s 3 Зонт рисовала я
  `,
}

const minute = 60_000

/** Newest first. */
export function seedReports(
  said: (type: ReportedMessageType) => readonly GlobalMessage[],
): Report[] {
  const reports = (['global', 'direct'] as const).flatMap((type) =>
    complaints[type]
      .trim()
      .split('\n')
      .map((line): Report => {
        // The first two words are the reporter and the minutes, and the rest is the fragment,
        // which may contain spaces.
        const [username = '', later, ...rest] = line.trim().split(' ')
        const words = rest.join(' ')
        // Takes the first match, so a fragment found in several messages would report the first of
        // them.
        const message = said(type).find(({ body }) => body.includes(words))
        // Stops the seeding when a message was reworded and its complaint wasn't, instead of
        // silently losing the report.
        if (!message) throw new RangeError(`Nobody said "${words}"`)
        const created_at = new Date(Date.parse(message.created_at) + Number(later) * minute)
        return {
          id: crypto.randomUUID(),
          reporter: personId(username),
          type,
          messageId: message.id,
          created_at: created_at.toISOString(),
        }
      }),
  )
  // ISO strings in UTC sort by time when compared as text, so no dates need parsing. This also
  // mixes global and direct reports into one order.
  return reports.sort((one, other) => (one.created_at > other.created_at ? -1 : 1))
}
