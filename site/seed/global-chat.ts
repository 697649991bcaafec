/*
 * Turns a plain-text transcript into chat messages dated relative to `now`. `seedGlobalChat` feeds
 * the built-in transcript to `parseTranscript`, which is exported and takes other text in the same
 * format. Nothing is sorted on the way: messages come out in the order of the lines, so the text
 * itself has to run from the oldest to the newest.
 */
import { personId } from './people'

export interface GlobalMessage {
  id: string
  /**
   * User id of the author, not the username written in the transcript.
   */
  from: string
  body: string
  /**
   * Messages can share a time, like the two by nika at 598 minutes. Only their place in the array
   * then tells which came first.
   */
  created_at: string
}

/** Minutes ago, username and text. */
const transcript = `
2900 sova Плановые работы закончились на час раньше. Не знаю, что делать с этим часом
2893 yura_ok Спать
2892 sova Ок
2890 ramen_v_tri Рамен
2600 kostya_k Посоветуйте что-нибудь, где никто не спасает мир
2598 aya_aya «Улица, что бежит к морю». Там спасают велосипед
2597 aya_aya И кошка есть, я проверила
2590 g_polozov Кит. Всегда кит
2588 oleg_kometa Это про налог на имущество
2570 kostya_k Спасибо, беру велосипед
2300 vera_sever Кто уже видел новую серию «Неба цвета помех»?
2296 ne_spoilerite Давайте без подробностей, пожалуйста
2295 vera_sever Я только спросила
2294 ne_spoilerite Я тоже
1490 robot_27 Кто знает, сколько серий будет у «Нулевого этажа»? На постере 10, в титрах 12
1487 sova Десять. Две последние — это «Нулевой этаж: крыша», отдельный тайтл
1480 lev_v_teni На крышу я один не пойду
1479 den_2000 а можно с вами
1478 lev_v_teni Нужно
1465 stepan_titr Напоминаю: после титров первой серии есть сцена. И после титров титров тоже
1200 roma_opening Опенинг «Громче, Мидори!» мотают только те, кого никто не любил
1199 marusya_4 Я мотаю
1198 roma_opening Обнимаю
1197 marusya_4 Не надо
840 pled_i_chai Дождь, плед, шесть серий «Дождь идёт по расписанию». Всё сошлось
835 timur_bez_shapki Шапку наденьте
610 chai_posle_polunochi доброе утро всем, кто не ложился
598 nika Я легла. Мне снился автомат с газировкой из «Пока горит автомат»
598 nika Он дал сдачу
573 tasya_m @mika, ты же рисовала эти ворота? Покажи народу
569 mika Рисовала. Выложу в профиль, как только доделаю воду
568 rin_s Подтверждаю, там вода мокрая
568 rin_s https://vantik.example/posts/ochenj-dlinnaja-ssylka-bez-jedinogo-probela-chtoby-proverit-perenos
566 oleg_kometa Вода там не вода
420 chaika_nad_portom Я с работы, у нас тут порт, и вот честно: в «Последнем трамвае до моря» краны нарисованы правильно. Все четыре. И даже тот, у которого стрела повёрнута против ветра, хотя так не делают, но у нас один так стоит с прошлой осени, и никто не признаётся
415 tasya_m Распечатаю и повешу над столом
410 mika Передам художнице по кранам. Она заплачет, в хорошем смысле
300 artur_a Вопрос знатокам: «Школа громоотводов» после третьей серии выправляется?
296 gleb_g После четвёртой. В третьей она падает
295 gleb_g Буквально
180 olya_kadr Собираю кадры с зонтами. Уже сто девять
178 mika Дождь в кадре: сто двенадцать. Объединяемся?
177 olya_kadr @mika объединяемся!!
96 yura_ok Ок
52 nina_ivanna Здравствуйте. Внук уехал, а подписка осталась. С чего начать?
49 zhenya_dozhd Здравствуйте! «Кухня на краю галактики»: там готовят и никого не бьют
48 ramen_v_tri И рамен. Нина Ивановна, там рамен
44 nina_ivanna Спасибо. Посмотрела две серии. Лапшу она режет неправильно, но девочка хорошая
43 sova Это лучшая рецензия за месяц
12 alisa_l Через полчаса новая серия «Лисьего часа», занимаю место у окна
9 lis_v_trolleybuse Место у окна моё, я там еду
3 tihaya_sonya тсс, начинается
`

/** Messages of the global chat, oldest first. */
export const seedGlobalChat = (now: number) => parseTranscript(transcript, now)

/** Parses lines of minutes ago, username and text. */
export function parseTranscript(lines: string, now: number): GlobalMessage[] {
  // The outer trim is needed because the template starts and ends with a line break. An empty
  // line, there or in the middle, would yield an empty username, for which `personId` throws.
  return lines
    .trim()
    .split('\n')
    .map((line) => {
      // Splits at single spaces: `2893 yura_ok Спать` gives '2893', 'yura_ok' and one word.
      // Joining the remaining words with spaces restores the text as written. A second space after
      // the number would leave the username empty, and a number that doesn't parse makes
      // `toISOString` throw.
      const [ago = '', username = '', ...words] = line.trim().split(' ')
      return {
        id: crypto.randomUUID(),
        from: personId(username),
        body: words.join(' '),
        created_at: new Date(now - Number(ago) * 60_000).toISOString(),
      }
    })
}
