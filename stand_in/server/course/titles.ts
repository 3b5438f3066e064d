/** The sample course's content: units by milestone, each with a theme and lesson titles in English and Chinese. */
export type LessonTitle = readonly [english: string, chinese: string];
/**
 * The theme comes first and takes no part in the numbering: makeCourse splits it off with `[theme,
 * ...lessons]`, and longUnits drops it before pooling a milestone's lessons. The rest is in order
 * of study. The first lesson gets index 1 and brings the unit's own node onto the map; after the
 * last one, moveOn turns to the reviews. The type also admits a theme alone, but such a unit would
 * get an id and neither a stop nor a map node.
 */
export type UnitTitles = readonly [theme: string, ...lessons: LessonTitle[]];

/**
 * These lessons belong to no unit, so their ids are 20000 * 100 * 100 plus the index, here
 * 200000001 to 200000003, and their map nodes read "1", "2" and "3". The first is stop 0, where
 * users begin who have neither a preset start nor a placement. The long course cycles through the
 * list to fill 11 * 9 = 99 lessons, so each title comes up 33 times under different ids. The list
 * must not be empty, since `repeated` takes indexes modulo its length.
 */
export const preparation: readonly LessonTitle[] = [
  ['Hello, English!', '认识你的英语课'],
  ['Letters and Sounds', '字母和发音'],
  ['Your First Words', '开口说第一个单词'],
];

/**
 * The keys are milestone ids and set the order: JavaScript lists integer-like keys in ascending
 * order, wherever they are written. Level and stage follow from the place, so 22020 at place 4
 * gets "A2" and "中"; three levels of three stages cover nine keys. Ids have two digits per step:
 * lesson 2 of unit 2 in 21020 is 210200202, which allows 99 units and 99 lessons in each. The
 * preset starts need 21020 unit 2 lesson 2 and 22020 unit 1 lesson 4; without them, `begin` throws
 * for those accounts.
 */
export const titles: Record<string, readonly UnitTitles[]> = {
  '21010': [
    [
      '初次见面',
      ['Nice to Meet You', '很高兴认识你'],
      ['Where Are You From?', '你来自哪里？'],
      ['What Do You Do?', '你做什么工作？'],
      ['Keep in Touch', '保持联系'],
    ],
    [
      '我的家人',
      ['This Is My Family', '这是我的家人'],
      ['My Best Friend', '我最好的朋友'],
      ['How Old Is She?', '她多大了？'],
      ['A Photo from Home', '一张家里的照片'],
    ],
    [
      '每天的生活',
      ['What Time Is It?', '现在几点了？'],
      ['My Morning', '我的早晨'],
      ['On the Way to Work', '上班路上'],
      ['A Quiet Evening', '安静的夜晚'],
    ],
  ],
  '21020': [
    [
      '吃点什么',
      ['A Cup of Coffee, Please', '请给我一杯咖啡'],
      ["What's for Lunch?", '午饭吃什么？'],
      ["I'm Not Hungry", '我还不饿'],
      ['The Bill, Please', '请结账'],
    ],
    [
      '逛街购物',
      ['How Much Is It?', '这个多少钱？'],
      ['Can I Try It On?', '我可以试穿吗？'],
      ['A Smaller Size', '小一号的'],
      ['A Gift for Mum', '送妈妈的礼物'],
    ],
    [
      '在城市里',
      ['Where Is the Station?', '车站在哪里？'],
      ['Turn Left Here', '在这里左转'],
      ['Taking the Subway', '坐地铁'],
      ['Lost in the City', '在城里迷路了'],
    ],
  ],
  '21030': [
    [
      '周末计划',
      ['Are You Free on Saturday?', '你周六有空吗？'],
      ["Let's See a Film", '去看场电影吧'],
      ['A Walk in the Park', '公园散步'],
      ["Sorry, I Can't", '抱歉，我去不了'],
    ],
    [
      '天气和季节',
      ["It's Raining Again", '又下雨了'],
      ['My Favourite Season', '我最喜欢的季节'],
      ['Too Hot to Sleep', '热得睡不着'],
      ['First Snow', '第一场雪'],
    ],
    [
      '身体健康',
      ['I Have a Headache', '我头疼'],
      ['At the Pharmacy', '在药店'],
      ['Drink More Water', '多喝水'],
      ['Feeling Better', '好多了'],
    ],
  ],
  '22010': [
    [
      '去旅行',
      ['Booking a Room', '预订房间'],
      ['At the Airport', '在机场'],
      ['A Window Seat', '靠窗的座位'],
      ['My Suitcase Is Missing', '我的行李不见了'],
    ],
    [
      '过去的事',
      ['What Did You Do Yesterday?', '你昨天做了什么？'],
      ['When I Was a Child', '我小时候'],
      ['The Day We Met', '我们相遇的那天'],
      ['An Old School Photo', '一张旧的毕业照'],
    ],
    [
      '新的家',
      ['Looking for a Flat', '找房子'],
      ['Meeting the Neighbours', '认识邻居'],
      ['The Kitchen Light Is Broken', '厨房的灯坏了'],
      ['Dinner at Our Place', '来我们家吃饭'],
    ],
  ],
  '22020': [
    [
      '办公室里',
      ['My First Day', '入职第一天'],
      ['Can You Help Me?', '你能帮我一下吗？'],
      ['Running Late', '要迟到了'],
      ['A Short Meeting', '一个短会'],
    ],
    [
      '爱好',
      ['Learning to Swim', '学游泳'],
      ['What Are You Reading?', '你在读什么？'],
      ['The Weekend Band', '周末乐队'],
      ['Cooking for Friends', '为朋友下厨'],
    ],
    [
      '做决定',
      ['Which One Is Better?', '哪个更好？'],
      ["I'm Going to Move", '我打算搬家'],
      ['What If It Rains?', '万一下雨呢？'],
      ['Changing My Mind', '我改主意了'],
    ],
  ],
  '22030': [
    [
      '讲个故事',
      ['While I Was Waiting', '在我等待的时候'],
      ['A Strange Phone Call', '一个奇怪的电话'],
      ['The Wrong Umbrella', '拿错的雨伞'],
      ["You Won't Believe It", '说了你也不信'],
    ],
    [
      '给建议',
      ['You Should Get Some Rest', '你该休息一下'],
      ['How to Save Money', '怎样省钱'],
      ['Before the Interview', '面试之前'],
      ['Asking for Advice', '请教别人'],
    ],
    [
      '节日',
      ['Home for New Year', '回家过年'],
      ['Sending Red Packets', '发红包'],
      ['A Surprise Party', '惊喜派对'],
      ['Thank You for Coming', '谢谢你们能来'],
    ],
  ],
  '23010': [
    [
      '工作沟通',
      ['Could We Move the Meeting?', '会议能改时间吗？'],
      ['Writing a Clear Email', '写一封清楚的邮件'],
      ['Good News, Bad News', '好消息和坏消息'],
      ['Giving Feedback', '给出反馈'],
    ],
    [
      '手机和网络',
      ['Have You Backed It Up?', '你备份了吗？'],
      ['Offline for a Day', '断网一天'],
      ['Is It Really Free?', '真的免费吗？'],
      ['Working from Home', '在家办公'],
    ],
    [
      '经历',
      ['Have You Ever Been Abroad?', '你出过国吗？'],
      ["The Best Meal I've Had", '吃过的最棒的一餐'],
      ['Ten Years Later', '十年以后'],
      ['Still Learning', '一直在学'],
    ],
  ],
  '23020': [
    [
      '表达观点',
      ['I See It Differently', '我有不同的看法'],
      ['City or Countryside?', '城市还是乡村？'],
      ['It Depends', '看情况'],
      ["Let's Agree to Disagree", '求同存异'],
    ],
    [
      '环境',
      ['One Plastic Bag Less', '少用一个塑料袋'],
      ['Cycling to Work', '骑车上班'],
      ['Where Does It All Go?', '垃圾去了哪里？'],
      ['A Garden on the Roof', '屋顶花园'],
    ],
    [
      '消费',
      ['Reading the Reviews', '看看评价'],
      ["I'd Like a Refund", '我想退款'],
      ['Worth the Money', '物有所值'],
      ['Buying Second-Hand', '买二手'],
    ],
  ],
  '23030': [
    [
      '文化',
      ['Tea or Coffee?', '茶还是咖啡？'],
      ['Lost in Translation', '翻译中的误会'],
      ['Table Manners', '餐桌礼仪'],
      ['What Makes You Laugh?', '什么让你发笑？'],
    ],
    [
      '新闻',
      ['Did You Hear?', '你听说了吗？'],
      ['Behind the Headline', '标题背后'],
      ['Who Said That?', '这是谁说的？'],
      ['A Local Hero', '身边的英雄'],
    ],
    [
      '未来',
      ['Life in 2050', '2050 年的生活'],
      ['Robots at Work', '机器人上班'],
      ['If I Had More Time', '如果我有更多时间'],
      ['The Road Ahead', '前面的路'],
    ],
  ],
};
