/**
 * The other words of the sample lessons and of the dictionary's examples. Each line has the spelling, the American
 * phonetics between slashes (names have none), and the meanings, separated by "|".
 */
export const glossary = `
3D // adj. 三维的，立体的
a /ə/ art. 一（个）
about /əˈbaʊt/ prep. 关于|adv. 大约
abroad /əˈbrɔːd/ adv. 在国外，到国外
advice /ədˈvaɪs/ n. 建议，忠告
after /ˈæftər/ prep. 在……之后
again /əˈɡen/ adv. 再一次
agree /əˈɡriː/ v. 同意
ahead /əˈhed/ adv. 在前面
airport /ˈerpɔːrt/ n. 机场
all /ɔːl/ pron. 全部
am /æm/ v. 是（用于 I 之后）
an /ən/ art. 一（个），用于元音前
and /ænd/ conj. 和，并且
anything /ˈeniθɪŋ/ pron. 任何东西
are /ɑːr/ v. 是（用于 you 和复数之后）
asking /ˈæskɪŋ/ v. 问，请求（ask 的 -ing 形式）
at /æt/ prep. 在（某处、某时）|prep. 朝，向
attempt /əˈtempt/ v. 尝试，试图
backed /bækt/ v. back 的过去式；back up 备份
bad /bæd/ adj. 坏的
bag /bæɡ/ n. 包，袋子
band /bænd/ n. 乐队
beautiful /ˈbjuːtɪfl/ adj. 美丽的，漂亮的
becomes /bɪˈkʌmz/ v. 变成（become 的第三人称单数）
been /bɪn/ v. be 的过去分词
before /bɪˈfɔːr/ prep. 在……之前
behind /bɪˈhaɪnd/ prep. 在……后面
believe /bɪˈliːv/ v. 相信
Ben n. 本（男名）
best /best/ adj. 最好的|n. 最大的努力
better /ˈbetər/ adj. 更好的（good 的比较级）
between /bɪˈtwiːn/ prep. 在……中间
big /bɪɡ/ adj. 大的
bigger /ˈbɪɡər/ adj. 更大的（big 的比较级）
bill /bɪl/ n. 账单
birthday /ˈbɜːrθdeɪ/ n. 生日
black /blæk/ adj. 黑色的|n. 黑色
blue /bluː/ adj. 蓝色的|n. 蓝色
book /bʊk/ n. 书|v. 预订
booking /ˈbʊkɪŋ/ n. 预订
boots /buːts/ n. 靴子（boot 的复数）
both /boʊθ/ pron. 两者都
box /bɑːks/ n. 盒子，箱子
broken /ˈbroʊkən/ adj. 坏掉的
but /bʌt/ conj. 但是
buy /baɪ/ v. 买
buying /ˈbaɪɪŋ/ v. 买（buy 的 -ing 形式）
by /baɪ/ prep. 用，通过|prep. 在……旁边
cake /keɪk/ n. 蛋糕
call /kɔːl/ n. 通话|v. 打电话
can /kæn/ modal v. 可以；能，会
can't /kænt/ modal v. 不能（cannot 的缩写）
card /kɑːrd/ n. 卡片；银行卡
changing /ˈtʃeɪndʒɪŋ/ v. 改变（change 的 -ing 形式）
child /tʃaɪld/ n. 孩子
city /ˈsɪti/ n. 城市
clear /klɪr/ adj. 清楚的
clothes /kloʊðz/ n. 衣服
coat /koʊt/ n. 外套，大衣
coffee /ˈkɔːfi/ n. 咖啡
cold /koʊld/ adj. 冷的|n. 感冒
come /kʌm/ v. 来
comfort /ˈkʌmfərt/ n. 舒适|v. 安慰
coming /ˈkʌmɪŋ/ v. 来（come 的 -ing 形式）
compare /kəmˈper/ v. 比较
cooking /ˈkʊkɪŋ/ n. 烹饪
cosy /ˈkoʊzi/ adj. 温暖舒适的
could /kʊd/ modal v. 能，可以（比 can 委婉）
countryside /ˈkʌntrisaɪd/ n. 乡村
course /kɔːrs/ n. 课程|of course 当然
cover /ˈkʌvər/ n. 封面；罩子|v. 盖住
cup /kʌp/ n. 杯子
cycling /ˈsaɪklɪŋ/ n. 骑自行车
dad /dæd/ n. 爸爸
day /deɪ/ n. 一天；白天
depends /dɪˈpendz/ v. 取决于（depend 的第三人称单数）
did /dɪd/ v. do 的过去式
differently /ˈdɪfrəntli/ adv. 不同地
dinner /ˈdɪnər/ n. 晚餐，正餐
disagree /ˌdɪsəˈɡriː/ v. 不同意
do /duː/ aux. 用于构成疑问句和否定句|v. 做
does /dʌz/ aux. do 的第三人称单数
done /dʌn/ adj. 完成的|well done 做得好
down /daʊn/ adv. 向下|n. 羽绒
drink /drɪŋk/ v. 喝|n. 饮料
eighty /ˈeɪti/ num. 八十
else /els/ adv. 别的，其他的
email /ˈiːmeɪl/ n. 电子邮件
Emma n. 埃玛（女名）
English /ˈɪŋɡlɪʃ/ n. 英语|adj. 英语的；英格兰的
evening /ˈiːvnɪŋ/ n. 傍晚，晚上
ever /ˈevər/ adv. 曾经
every /ˈevri/ det. 每一个
family /ˈfæməli/ n. 家庭，家人
favourite /ˈfeɪvərɪt/ adj. 最喜欢的
feedback /ˈfiːdbæk/ n. 反馈
feel /fiːl/ v. 感到，觉得
feeling /ˈfiːlɪŋ/ v. 感觉（feel 的 -ing 形式）|n. 感受
film /fɪlm/ n. 电影
first /fɜːrst/ adj. 第一的|adv. 首先
fitting /ˈfɪtɪŋ/ n. 试穿，试衣|adj. 合适的
flat /flæt/ n. 公寓|adj. 平的
flowers /ˈflaʊərz/ n. 花（flower 的复数）
for /fɔːr/ prep. 给，为了；对于
forty /ˈfɔːrti/ num. 四十
free /friː/ adj. 有空的|adj. 免费的
friend /frend/ n. 朋友
friends /frendz/ n. 朋友们（friend 的复数）
from /frʌm/ prep. 从，来自
garden /ˈɡɑːrdn/ n. 花园
get /ɡet/ v. 去拿；得到
give /ɡɪv/ v. 给，送给
giving /ˈɡɪvɪŋ/ v. 给（give 的 -ing 形式）
go /ɡoʊ/ v. 去，走
going /ˈɡoʊɪŋ/ v. 去；be going to 打算
good /ɡʊd/ adj. 好的
great /ɡreɪt/ adj. 极好的；伟大的
had /hæd/ v. have 的过去式和过去分词
hand /hænd/ n. 手
happy /ˈhæpi/ adj. 快乐的
has /hæz/ v. 有（have 的第三人称单数）
hat /hæt/ n. 帽子
have /hæv/ v. 有
headache /ˈhedeɪk/ n. 头痛
headline /ˈhedlaɪn/ n. 新闻标题
hear /hɪr/ v. 听见，听说
hello /həˈloʊ/ int. 你好
help /help/ v. 帮助|n. 帮助
her /hɜːr/ pron. 她（宾格）|det. 她的
here /hɪr/ adv. 这里
hero /ˈhɪroʊ/ n. 英雄
hi /haɪ/ int. 嗨
home /hoʊm/ n. 家
hot /hɑːt/ adj. 热的
how /haʊ/ adv. 怎样；多么
hungry /ˈhʌŋɡri/ adj. 饿的
I /aɪ/ pron. 我
I'd /aɪd/ abbr. I would 的缩写
I'll /aɪl/ abbr. 我会，我要（I will）
I'm /aɪm/ abbr. 我是（I am）
I've /aɪv/ abbr. I have 的缩写
idea /aɪˈdiːə/ n. 主意，想法
if /ɪf/ conj. 如果
in /ɪn/ prep. 在……里
interview /ˈɪntərvjuː/ n. 面试；采访
is /ɪz/ v. 是（用于第三人称单数之后）
it /ɪt/ pron. 它
it's /ɪts/ abbr. 它是（it is）
jackets /ˈdʒækɪts/ n. 夹克（jacket 的复数）
keep /kiːp/ v. 保持
kitchen /ˈkɪtʃɪn/ n. 厨房
last /læst/ adj. 最后的；上一个
late /leɪt/ adj. 迟到的，晚的
later /ˈleɪtər/ adv. 以后
laugh /læf/ v. 笑
learning /ˈlɜːrnɪŋ/ v. 学习（learn 的 -ing 形式）
leather /ˈleðər/ n. 皮革
left /left/ adv. 向左|n. 左边
less /les/ adj. 更少的
lesson /ˈlesn/ n. 课
let's /lets/ abbr. 让我们（let us）
letter /ˈletər/ n. 字母|n. 信
letters /ˈletərz/ n. 字母；信（letter 的复数）
life /laɪf/ n. 生命；生活
light /laɪt/ n. 灯；光
like /laɪk/ v. 喜欢|prep. 像
listen /ˈlɪsn/ v. 听
local /ˈloʊkl/ adj. 当地的
look /lʊk/ v. 看；看起来
looking /ˈlʊkɪŋ/ v. 看（look 的 -ing 形式）|look for 寻找
looks /lʊks/ v. 看起来（look 的第三人称单数）
lost /lɔːst/ adj. 迷路的；丢失的
Lucy n. 露西（女名）
lunch /lʌntʃ/ n. 午餐
makes /meɪks/ v. 使，让（make 的第三人称单数）
manners /ˈmænərz/ n. 礼仪
me /miː/ pron. 我（宾格）
meal /miːl/ n. 一餐
means /miːnz/ v. 意思是（mean 的第三人称单数）
meeting /ˈmiːtɪŋ/ n. 会议|v. 认识（meet 的 -ing 形式）
met /met/ v. 遇见（meet 的过去式）
Mia n. 米娅（女名）
mind /maɪnd/ n. 想法|v. 介意
missing /ˈmɪsɪŋ/ adj. 不见了的
money /ˈmʌni/ n. 钱
more /mɔːr/ adv. 更|det. 更多的
morning /ˈmɔːrnɪŋ/ n. 早晨，上午
move /muːv/ v. 搬家；移动
much /mʌtʃ/ det. 许多|how much 多少钱
mum /mʌm/ n. 妈妈
mum's /mʌmz/ 妈妈的（mum 的所有格）
music /ˈmjuːzɪk/ n. 音乐
my /maɪ/ det. 我的
name /neɪm/ n. 名字
need /niːd/ v. 需要
neighbours /ˈneɪbərz/ n. 邻居（neighbour 的复数）
new /nuː/ adj. 新的
news /nuːz/ n. 消息，新闻
nice /naɪs/ adj. 好看的；令人愉快的
not /nɑːt/ adv. 不
notes /noʊts/ n. 笔记（note 的复数）
now /naʊ/ adv. 现在
of /ʌv/ prep. ……的
offline /ˌɔːfˈlaɪn/ adj. 不联网的
oh /oʊ/ int. 哦
old /oʊld/ adj. 旧的；年老的
on /ɑːn/ prep. 在……上|adv. 穿上，戴上
one /wʌn/ num. 一|pron. 一个（代替提到过的事物）
online /ˌɑːnˈlaɪn/ adv. 在网上
or /ɔːr/ conj. 或者，还是
our /ˈaʊər/ pron. 我们的
out /aʊt/ adv. 出去，在外
over /ˈoʊvər/ prep. 在……上方|over there 在那边
pack /pæk/ v. 打包，包装
packets /ˈpækɪts/ n. 小包（packet 的复数）
park /pɑːrk/ n. 公园
party /ˈpɑːrti/ n. 聚会
pay /peɪ/ v. 付款
pharmacy /ˈfɑːrməsi/ n. 药店
phone /foʊn/ n. 电话，手机
photo /ˈfoʊtoʊ/ n. 照片
place /pleɪs/ n. 地方；住处
plastic /ˈplæstɪk/ adj. 塑料的
please /pliːz/ int. 请
present /ˈpreznt/ n. 礼物|adj. 现在的
put /pʊt/ v. 放|put on 穿上
quiet /ˈkwaɪət/ adj. 安静的
raining /ˈreɪnɪŋ/ v. 下雨（rain 的 -ing 形式）
rains /reɪnz/ v. 下雨（rain 的第三人称单数）
reading /ˈriːdɪŋ/ v. 读（read 的 -ing 形式）
really /ˈriːəli/ adv. 真的
red /red/ adj. 红色的|n. 红色
refund /ˈriːfʌnd/ n. 退款
rest /rest/ n. 休息
reviews /rɪˈvjuːz/ n. 评价（review 的复数）
right /raɪt/ adj. 正确的，合适的|n. 右边
road /roʊd/ n. 路
robots /ˈroʊbɑːts/ n. 机器人（robot 的复数）
roof /ruːf/ n. 屋顶
room /ruːm/ n. 房间
rooms /ruːmz/ n. 房间（room 的复数）
running /ˈrʌnɪŋ/ v. 跑；running late 要迟到
said /sed/ v. 说（say 的过去式）
same /seɪm/ adj. 相同的
Saturday /ˈsætərdeɪ/ n. 星期六
save /seɪv/ v. 节省；保存
say /seɪ/ v. 说
school /skuːl/ n. 学校
season /ˈsiːzn/ n. 季节
seat /siːt/ n. 座位
second /ˈsekənd/ adj. 第二的|n. 秒
see /siː/ v. 看，看见|v. 明白
sending /ˈsendɪŋ/ v. 发送（send 的 -ing 形式）
seven /ˈsevn/ num. 七
she /ʃiː/ pron. 她
shirt /ʃɜːrt/ n. 衬衫
shoe /ʃuː/ n. 鞋
shoes /ʃuːz/ n. 鞋（shoe 的复数）
shop /ʃɑːp/ n. 商店|v. 购物
shopping /ˈʃɑːpɪŋ/ n. 购物，逛街
short /ʃɔːrt/ adj. 短的|be short for 是……的缩写
should /ʃʊd/ modal v. 应该
silk /sɪlk/ n. 丝绸
sleep /sliːp/ v. 睡觉
small /smɔːl/ adj. 小的
smaller /ˈsmɔːlər/ adj. 更小的（small 的比较级）
snow /snoʊ/ n. 雪
socks /sɑːks/ n. 袜子（sock 的复数）
some /sʌm/ adj. 一些
sorry /ˈsɑːri/ adj. 抱歉的
sounds /saʊndz/ n. 声音（sound 的复数）
speak /spiːk/ v. 说（某种语言）；讲话
sports /spɔːrts/ n. 体育运动
station /ˈsteɪʃn/ n. 车站
still /stɪl/ adv. 仍然
strange /streɪndʒ/ adj. 奇怪的
subway /ˈsʌbweɪ/ n. 地铁
suitcase /ˈsuːtkeɪs/ n. 行李箱
sure /ʃʊr/ adv. 当然|adj. 确信的
surprise /sərˈpraɪz/ n. 惊喜
swim /swɪm/ v. 游泳
table /ˈteɪbl/ n. 桌子
take /teɪk/ v. 拿，带走|v. 买下
taking /ˈteɪkɪŋ/ v. 乘坐；拿（take 的 -ing 形式）
talent /ˈtælənt/ n. 天赋，才能
tea /tiː/ n. 茶
teacher /ˈtiːtʃər/ n. 老师
ten /ten/ num. 十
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
time /taɪm/ n. 时间
to /tuː/ prep. 到，向|用于动词原形之前
today /təˈdeɪ/ adv. 今天
Tom n. 汤姆（男名）
too /tuː/ adv. 太|adv. 也
top /tɑːp/ n. 上衣|n. 顶部
topic /ˈtɑːpɪk/ n. 话题
touch /tʌtʃ/ n. 联系|v. 触摸
translation /trænzˈleɪʃn/ n. 翻译
turn /tɜːrn/ v. 转弯
twice /twaɪs/ adv. 两次
two /tuː/ num. 二
umbrella /ʌmˈbrelə/ n. 雨伞
up /ʌp/ adv. 向上
very /ˈveri/ adv. 很，非常
waiting /ˈweɪtɪŋ/ v. 等待（wait 的 -ing 形式）
walk /wɔːk/ n. 散步|v. 走路
warm /wɔːrm/ adj. 暖和的
was /wʌz/ v. 是（am 和 is 的过去式）
watch /wɑːtʃ/ n. 手表|v. 观看
water /ˈwɔːtər/ n. 水
way /weɪ/ n. 路；方法
we /wiː/ pron. 我们
wear /wer/ v. 穿，戴
week /wiːk/ n. 周，星期
weekend /ˈwiːkend/ n. 周末
well /wel/ adv. 好地
were /wɜːr/ v. 是（are 的过去式）
what /wʌt/ pron. 什么
what's /wʌts/ abbr. 是什么（what is）
when /wen/ conj. 当……的时候|adv. 什么时候
where /wer/ adv. 在哪里
which /wɪtʃ/ det. 哪一个
while /waɪl/ conj. 在……期间
who /huː/ pron. 谁
window /ˈwɪndoʊ/ n. 窗户
with /wɪð/ prep. 和……一起；用
won't /woʊnt/ modal v. 不会（will not 的缩写）
words /wɜːrdz/ n. 单词（word 的复数）
work /wɜːrk/ n. 工作|v. 工作
working /ˈwɜːrkɪŋ/ v. 工作（work 的 -ing 形式）
worth /wɜːrθ/ adj. 值得的
would /wʊd/ modal v. 会，愿意
write /raɪt/ v. 写
writing /ˈraɪtɪŋ/ v. 写（write 的 -ing 形式）
wrong /rɔːŋ/ adj. 错误的
year /jɪr/ n. 年
years /jɪrz/ n. 年（year 的复数）
yellow /ˈjeloʊ/ adj. 黄色的|n. 黄色
yes /jes/ int. 是的
yesterday /ˈjestərdeɪ/ adv. 昨天
you /juː/ pron. 你，你们
your /jʊr/ det. 你的，你们的
yuan /juˈɑːn/ n. 元（人民币单位）
`;
