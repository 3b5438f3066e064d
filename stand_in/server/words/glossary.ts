/**
 * The other words of the sample lessons and of the dictionary's examples. Each line has the spelling, the American
 * phonetics between slashes (names have none), and the meanings, separated by "|".
 */
export const glossary = `
3D // adj. 三维的，立体的
a /ə/ art. 一（个）
about /əˈbaʊt/ prep. 关于|adv. 大约
again /əˈɡen/ adv. 再一次
am /æm/ v. 是（用于 I 之后）
an /ən/ art. 一（个），用于元音前
and /ænd/ conj. 和，并且
anything /ˈeniθɪŋ/ pron. 任何东西
are /ɑːr/ v. 是（用于 you 和复数之后）
at /æt/ prep. 在（某处、某时）|prep. 朝，向
attempt /əˈtempt/ v. 尝试，试图
bag /bæɡ/ n. 包，袋子
beautiful /ˈbjuːtɪfl/ adj. 美丽的，漂亮的
becomes /bɪˈkʌmz/ v. 变成（become 的第三人称单数）
Ben n. 本（男名）
best /best/ adj. 最好的|n. 最大的努力
between /bɪˈtwiːn/ prep. 在……中间
big /bɪɡ/ adj. 大的
bigger /ˈbɪɡər/ adj. 更大的（big 的比较级）
birthday /ˈbɜːrθdeɪ/ n. 生日
black /blæk/ adj. 黑色的|n. 黑色
blue /bluː/ adj. 蓝色的|n. 蓝色
book /bʊk/ n. 书|v. 预订
boots /buːts/ n. 靴子（boot 的复数）
both /boʊθ/ pron. 两者都
box /bɑːks/ n. 盒子，箱子
but /bʌt/ conj. 但是
buy /baɪ/ v. 买
buying /ˈbaɪɪŋ/ v. 买（buy 的 -ing 形式）
by /baɪ/ prep. 用，通过|prep. 在……旁边
cake /keɪk/ n. 蛋糕
can /kæn/ modal v. 可以；能，会
card /kɑːrd/ n. 卡片；银行卡
clothes /kloʊðz/ n. 衣服
coat /koʊt/ n. 外套，大衣
cold /koʊld/ adj. 冷的|n. 感冒
come /kʌm/ v. 来
comfort /ˈkʌmfərt/ n. 舒适|v. 安慰
compare /kəmˈper/ v. 比较
cosy /ˈkoʊzi/ adj. 温暖舒适的
course /kɔːrs/ n. 课程|of course 当然
cover /ˈkʌvər/ n. 封面；罩子|v. 盖住
dad /dæd/ n. 爸爸
day /deɪ/ n. 一天；白天
do /duː/ aux. 用于构成疑问句和否定句|v. 做
does /dʌz/ aux. do 的第三人称单数
done /dʌn/ adj. 完成的|well done 做得好
down /daʊn/ adv. 向下|n. 羽绒
eighty /ˈeɪti/ num. 八十
else /els/ adv. 别的，其他的
Emma n. 埃玛（女名）
English /ˈɪŋɡlɪʃ/ n. 英语|adj. 英语的；英格兰的
evening /ˈiːvnɪŋ/ n. 傍晚，晚上
every /ˈevri/ det. 每一个
feel /fiːl/ v. 感到，觉得
first /fɜːrst/ adj. 第一的|adv. 首先
fitting /ˈfɪtɪŋ/ n. 试穿，试衣|adj. 合适的
flowers /ˈflaʊərz/ n. 花（flower 的复数）
for /fɔːr/ prep. 给，为了；对于
forty /ˈfɔːrti/ num. 四十
friend /frend/ n. 朋友
friends /frendz/ n. 朋友们（friend 的复数）
get /ɡet/ v. 去拿；得到
give /ɡɪv/ v. 给，送给
go /ɡoʊ/ v. 去，走
good /ɡʊd/ adj. 好的
great /ɡreɪt/ adj. 极好的；伟大的
happy /ˈhæpi/ adj. 快乐的
has /hæz/ v. 有（have 的第三人称单数）
hat /hæt/ n. 帽子
have /hæv/ v. 有
hello /həˈloʊ/ int. 你好
help /help/ v. 帮助|n. 帮助
her /hɜːr/ pron. 她（宾格）|det. 她的
here /hɪr/ adv. 这里
hi /haɪ/ int. 嗨
how /haʊ/ adv. 怎样；多么
I /aɪ/ pron. 我
I'll /aɪl/ abbr. 我会，我要（I will）
I'm /aɪm/ abbr. 我是（I am）
idea /aɪˈdiːə/ n. 主意，想法
in /ɪn/ prep. 在……里
is /ɪz/ v. 是（用于第三人称单数之后）
it /ɪt/ pron. 它
it's /ɪts/ abbr. 它是（it is）
jackets /ˈdʒækɪts/ n. 夹克（jacket 的复数）
last /læst/ adj. 最后的；上一个
leather /ˈleðər/ n. 皮革
let's /lets/ abbr. 让我们（let us）
letter /ˈletər/ n. 字母|n. 信
life /laɪf/ n. 生命；生活
like /laɪk/ v. 喜欢|prep. 像
look /lʊk/ v. 看；看起来
looking /ˈlʊkɪŋ/ v. 看（look 的 -ing 形式）|look for 寻找
looks /lʊks/ v. 看起来（look 的第三人称单数）
Lucy n. 露西（女名）
me /miː/ pron. 我（宾格）
means /miːnz/ v. 意思是（mean 的第三人称单数）
Mia n. 米娅（女名）
more /mɔːr/ adv. 更|det. 更多的
morning /ˈmɔːrnɪŋ/ n. 早晨，上午
much /mʌtʃ/ det. 许多|how much 多少钱
mum /mʌm/ n. 妈妈
mum's /mʌmz/ 妈妈的（mum 的所有格）
music /ˈmjuːzɪk/ n. 音乐
my /maɪ/ det. 我的
name /neɪm/ n. 名字
need /niːd/ v. 需要
new /nuː/ adj. 新的
nice /naɪs/ adj. 好看的；令人愉快的
notes /noʊts/ n. 笔记（note 的复数）
now /naʊ/ adv. 现在
of /ʌv/ prep. ……的
oh /oʊ/ int. 哦
old /oʊld/ adj. 旧的；年老的
on /ɑːn/ prep. 在……上|adv. 穿上，戴上
one /wʌn/ num. 一|pron. 一个（代替提到过的事物）
online /ˌɑːnˈlaɪn/ adv. 在网上
out /aʊt/ adv. 出去，在外
over /ˈoʊvər/ prep. 在……上方|over there 在那边
pack /pæk/ v. 打包，包装
pay /peɪ/ v. 付款
please /pliːz/ int. 请
present /ˈpreznt/ n. 礼物|adj. 现在的
put /pʊt/ v. 放|put on 穿上
red /red/ adj. 红色的|n. 红色
right /raɪt/ adj. 正确的，合适的|n. 右边
room /ruːm/ n. 房间
rooms /ruːmz/ n. 房间（room 的复数）
same /seɪm/ adj. 相同的
say /seɪ/ v. 说
see /siː/ v. 看，看见|v. 明白
seven /ˈsevn/ num. 七
she /ʃiː/ pron. 她
shirt /ʃɜːrt/ n. 衬衫
shoe /ʃuː/ n. 鞋
shoes /ʃuːz/ n. 鞋（shoe 的复数）
shop /ʃɑːp/ n. 商店|v. 购物
shopping /ˈʃɑːpɪŋ/ n. 购物，逛街
short /ʃɔːrt/ adj. 短的|be short for 是……的缩写
silk /sɪlk/ n. 丝绸
small /smɔːl/ adj. 小的
smaller /ˈsmɔːlər/ adj. 更小的（small 的比较级）
socks /sɑːks/ n. 袜子（sock 的复数）
speak /spiːk/ v. 说（某种语言）；讲话
sports /spɔːrts/ n. 体育运动
sure /ʃʊr/ adv. 当然|adj. 确信的
take /teɪk/ v. 拿，带走|v. 买下
talent /ˈtælənt/ n. 天赋，才能
teacher /ˈtiːtʃər/ n. 老师
test /test/ v. 试验|n. 测验
than /ðæn/ conj. 比
thank /θæŋk/ v. 感谢
thanks /θæŋks/ int. 谢谢
that /ðæt/ det. 那，那个
the /ðə/ art. 这，那（特指）
them /ðem/ pron. 他们，它们（宾格）
then /ðen/ adv. 然后；那时
there /ðer/ adv. 那里
these /ðiːz/ det. 这些
they /ðeɪ/ pron. 他们，它们
they're /ðer/ abbr. 他们是，它们是（they are）
things /θɪŋz/ n. 东西，事物（thing 的复数）
this /ðɪs/ det. 这，这个
to /tuː/ prep. 到，向|用于动词原形之前
today /təˈdeɪ/ adv. 今天
Tom n. 汤姆（男名）
too /tuː/ adv. 太|adv. 也
top /tɑːp/ n. 上衣|n. 顶部
twice /twaɪs/ adv. 两次
two /tuː/ num. 二
up /ʌp/ adv. 向上
very /ˈveri/ adv. 很，非常
warm /wɔːrm/ adj. 暖和的
watch /wɑːtʃ/ n. 手表|v. 观看
we /wiː/ pron. 我们
wear /wer/ v. 穿，戴
week /wiːk/ n. 周，星期
well /wel/ adv. 好地
were /wɜːr/ v. 是（are 的过去式）
what /wʌt/ pron. 什么
what's /wʌts/ abbr. 是什么（what is）
where /wer/ adv. 在哪里
which /wɪtʃ/ det. 哪一个
with /wɪð/ prep. 和……一起；用
work /wɜːrk/ n. 工作|v. 工作
would /wʊd/ modal v. 会，愿意
write /raɪt/ v. 写
yellow /ˈjeloʊ/ adj. 黄色的|n. 黄色
yes /jes/ int. 是的
you /juː/ pron. 你，你们
your /jʊr/ det. 你的，你们的
yuan /juˈɑːn/ n. 元（人民币单位）
`;
