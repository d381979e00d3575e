"""Hero skills with their levels, the effects they lay on a unit, and which effect belongs to which skill.

Ids: a hero's skill number n has the rows 1000nn0LL (LL its level) and the effects 1000 + 2n - 1 and 1000 + 2n, each followed
by LL. What a book or weapon in the sixth slot grants is the row EEEEEE01 with the one effect EEEEEE.
"""
from tsv import write

HORSE, FOOT, BOW, SAGE = 10110501, 10110502, 10110503, 10110504
LEVELS = 36
JADE = 30010046  # raises a skill by one level

# effect: (name, animation or "" for none, the key the fight goes by, once or lasting)
DAMAGE = ("伤害", "", "EFF_DAMAGE_SKILL_PER", 1)
CURE = ("治疗", "", "EFF_CURE_PER", 1)
POISON = ("中毒", "", "EFF_POISON_PER", 0)
DISPEL = ("驱散", "", "EFF_DISPEL", 1)
SILENCE = ("沉默", "ChenMo", "EFF_SILENCE", 0)
CONFUSION = ("混乱", "HunLuan", "EFF_CONFUSION", 0)
BLINDNESS = ("致盲", "ZhiMang", "EFF_HIT_DEC_PER", 0)
LESS_ATTACK = ("疲敝", "", "EFF_ATTACK_DEC_PER", 0)
LESS_DEFENCE = ("破甲", "PoJia", "EFF_DEFENSE_DEC_PER", 0)
LESS_STRENGTH = ("虚弱", "", "EFF_STRENGTH_DEC_PER", 0)
LESS_WIT = ("中计", "", "EFF_AGILITY_DEC_PER", 0)
MORE_ATTACK = ("巧战", "QiaoZhanAttack", "EFF_ATTACK_ADD_PER", 0)
MORE_DEFENCE = ("坚守", "QiaoZhanDefence", "EFF_DEFENSE_ADD_PER", 0)
MORE_STRENGTH = ("强体", "", "EFF_STRENGTH_ADD_PER", 0)
MORE_WIT = ("神算", "", "EFF_AGILITY_ADD_PER", 0)
NIMBLE = ("灵巧", "LingQiao", "EFF_DODGE_ADD_PER", 0)
STUBBORN = ("刚烈", "GangLie", "EFF_COUNTER_PER", 0)
RALLY = ("重整", "ChongZheng", "EFF_CURE_PER", 0)
BLOOD_BATH = ("浴血", "YuXue", "EFF_CURE_PER", 1)
SOUL_ATTACK = ("武神英魂", "WuShenYingHunAttack", "EFF_ATTACK_ADD_PER", 1)
SOUL_DEFENCE = ("武神英魂", "WuShenYingHunDefence", "EFF_DEFENSE_ADD_PER", 1)

# whom a skill strikes: (the fight's code, how many)
TARGETS = {
    "自身": (10, 1), "我方单体": (11, 1), "我方全体": (17, 5), "敌方单体": (21, 1), "敌方随机两名": (22, 2), "敌方随机三名": (23, 3),
    "敌方后排": (24, 3), "敌方横排": (25, 3), "敌方竖排": (26, 3), "敌方全体": (27, 5),
}
HARM, HELP, BOTH = 1, 2, 3

# number: (name, animation, troops, kind, targets, text, effects with their value at level 1, gain a level and rounds)
SKILLS = {
    1: ("乘胜追击", "ChengShengZhuiJi", HORSE, HARM, "敌方横排", "对敌方横排造成{0}%伤害，并使其防御降低{1}%，持续1回合",
        (DAMAGE, -20, 1, 0), (LESS_DEFENCE, 10, .5, 1)),
    2: ("风卷残云", "FengJuanCanYun", HORSE, HARM, "敌方竖排", "冲击敌方竖排，造成{0}%伤害，自身攻击提升{1}%，持续2回合",
        (DAMAGE, -15, 1, 0), (MORE_ATTACK, 8, .5, 2)),
    3: ("夜幕奇袭", "YeMuQiXi", HORSE, HARM, "敌方后排", "奇袭敌方后排，造成{0}%伤害，并有{1}%几率使其沉默，持续1回合",
        (DAMAGE, -18, 1, 0), (SILENCE, 30, 1, 1)),
    4: ("龙行虎步", "LongXingHuBu", HORSE, BOTH, "敌方单体", "对敌方单体造成{0}%伤害，自身闪避提升{1}%，持续2回合",
        (DAMAGE, 40, 2, 0), (NIMBLE, 15, .5, 2)),
    5: ("勇冠三军", "YongGuanSanJun", HORSE, BOTH, "敌方横排", "对敌方横排造成{0}%伤害，我方全体攻击提升{1}%，持续1回合",
        (DAMAGE, -10, 1, 0), (MORE_ATTACK, 10, .5, 1)),
    6: ("越战越勇", "YueZhanYueYong", HORSE, HARM, "敌方单体", "对敌方单体造成{0}%伤害，自身攻击提升{1}%，持续3回合",
        (DAMAGE, 25, 2, 0), (MORE_ATTACK, 8, .5, 3)),
    7: ("武神英魂", "", FOOT, BOTH, "自身", "战场上每有武将阵亡，自身攻击提升{0}%、防御提升{1}%",
        (SOUL_ATTACK, 12, .5, 0), (SOUL_DEFENCE, 12, .5, 0)),
    8: ("横扫千军", "HengSaoQianJun", FOOT, HARM, "敌方横排", "横扫敌方横排，造成{0}%伤害，并使其攻击降低{1}%，持续1回合",
        (DAMAGE, -12, 1, 0), (LESS_ATTACK, 10, .5, 1)),
    9: ("石破惊天", "ShiPoJingTian", FOOT, HARM, "敌方单体", "对敌方单体造成{0}%伤害，并有{1}%几率使其混乱，持续1回合",
        (DAMAGE, 35, 2, 0), (CONFUSION, 25, 1, 1)),
    11: ("破釜沉舟", "PoFuChenZhou", FOOT, HARM, "敌方单体", "舍命一击，对敌方单体造成{0}%伤害，自身防御降低{1}%，持续1回合",
         (DAMAGE, 55, 2, 0), (LESS_DEFENCE, 10, 0, 1)),
    12: ("同仇敌忾", "TongChongDiKai", FOOT, HELP, "我方全体", "我方全体防御提升{0}%、攻击提升{1}%，持续2回合",
         (MORE_DEFENCE, 12, .5, 2), (MORE_ATTACK, 8, .5, 2)),
    13: ("血战", "XueZhan", FOOT, BOTH, "敌方单体", "对敌方单体造成{0}%伤害，并恢复自身{1}%兵力",
         (DAMAGE, 20, 2, 0), (CURE, 8, .25, 0)),
    14: ("重击", "ZhongJi", FOOT, HARM, "敌方单体", "重击敌方单体，造成{0}%伤害，并使其防御降低{1}%，持续2回合",
         (DAMAGE, 20, 1, 0), (LESS_DEFENCE, 10, .5, 2)),
    15: ("无双", "WuShuang", HORSE, HARM, "敌方竖排", "无双一击贯穿敌方竖排，造成{0}%伤害，自身攻击提升{1}%，持续2回合",
         (DAMAGE, 0, 1, 0), (MORE_ATTACK, 12, .5, 2)),
    16: ("穿云强弩", "ChuanYunQiangNu", BOW, HARM, "敌方竖排", "射穿敌方竖排，造成{0}%伤害，并使其防御降低{1}%，持续1回合",
         (DAMAGE, -10, 1, 0), (LESS_DEFENCE, 12, .5, 1)),
    17: ("箭雨纷飞", "JianYuFenFei", BOW, HARM, "敌方全体", "箭雨覆盖敌方全体，造成{0}%伤害，并有{1}%几率使其致盲，持续1回合",
         (DAMAGE, -45, 1, 0), (BLINDNESS, 20, .5, 1)),
    18: ("驱散射击", "QuSanSheJi", BOW, BOTH, "敌方单体", "对敌方单体造成{0}%伤害，并驱散其增益效果",
         (DAMAGE, 15, 1, 0), (DISPEL, 1, 0, 0)),
    19: ("一石二鸟", "YiShiErNiao", BOW, HARM, "敌方随机两名", "连射敌方随机两名武将，造成{0}%伤害，并使其攻击降低{1}%，持续1回合",
         (DAMAGE, 0, 1, 0), (LESS_ATTACK, 8, .5, 1)),
    20: ("弱点洞悉", "RuoDianDongXi", BOW, HARM, "敌方单体", "洞悉敌方单体弱点，造成{0}%伤害，并使其体魄降低{1}%，持续2回合",
         (DAMAGE, 25, 2, 0), (LESS_STRENGTH, 10, .5, 2)),
    21: ("火烧连营", "HuoShaoLianYing", SAGE, HARM, "敌方全体", "火攻敌方全体，造成{0}%伤害，并使其谋略降低{1}%，持续2回合",
         (DAMAGE, -40, 1, 0), (LESS_WIT, 10, .5, 2)),
    22: ("九天落雷", "JiuTianLuoLei", SAGE, HARM, "敌方随机三名", "引雷轰击敌方随机三名武将，造成{0}%伤害，并有{1}%几率使其混乱，持续1回合",
         (DAMAGE, -15, 1, 0), (CONFUSION, 20, .5, 1)),
    23: ("回春", "HuiChun", SAGE, HELP, "我方全体", "恢复我方全体{0}%兵力，并使其体魄提升{1}%，持续1回合",
         (CURE, 8, .25, 0), (MORE_STRENGTH, 10, .5, 1)),
    24: ("圣手", "ShengShou", SAGE, HELP, "我方单体", "恢复我方兵力最少的武将{0}%兵力，并清除其不利效果",
         (CURE, 20, .5, 0), (DISPEL, 1, 0, 0)),
    25: ("整军待发", "ZhengJunDaiFa", SAGE, HELP, "我方全体", "我方全体攻击提升{0}%、谋略提升{1}%，持续2回合",
         (MORE_ATTACK, 12, .5, 2), (MORE_WIT, 12, .5, 2)),
    26: ("致命巫毒", "ZhiMingWuDu", SAGE, HARM, "敌方单体", "对敌方单体造成{0}%伤害，并使其中毒，每回合损失{1}%兵力，持续2回合",
         (DAMAGE, 10, 1, 0), (POISON, 5, .25, 2)),
}

# skills of the sixth slot: effect id: (name, troops, kind, targets, text, effect, value, rounds)
SLOT_SKILLS = {}
for kind, better in ((210000, 0), (220000, 1)):  # purple and orange books
    SLOT_SKILLS |= {
        kind + 1: ("巧战", HORSE, HELP, "自身", "攻击时攻击提升{0}%，持续1回合", MORE_ATTACK, 10 + 5 * better, 1),
        kind + 2: ("坚守", FOOT, HELP, "自身", "受到攻击时防御提升{0}%，持续1回合", MORE_DEFENCE, 10 + 5 * better, 1),
        kind + 3: ("灵巧", BOW, HELP, "自身", "受到攻击时闪避提升{0}%，持续1回合", NIMBLE, 10 + 5 * better, 1),
        kind + 4: ("刚烈", FOOT, HARM, "敌方单体", "受到攻击时有{0}%几率反击", STUBBORN, 20 + 10 * better, 1),
        kind + 5: ("重整", SAGE, HELP, "自身", "每回合恢复自身{0}%兵力", RALLY, 3 + 2 * better, 1),
        kind + 6: ("沉默", SAGE, HARM, "敌方单体", "攻击时有{0}%几率使目标沉默，持续1回合", SILENCE, 15 + 10 * better, 1),
        kind + 7: ("浴血", HORSE, HELP, "自身", "战场上每有武将阵亡，恢复自身{0}%兵力", BLOOD_BATH, 8 + 4 * better, 0),
        kind + 8: ("混乱", SAGE, HARM, "敌方单体", "攻击时有{0}%几率使目标混乱，持续1回合", CONFUSION, 10 + 5 * better, 1),
        kind + 9: ("致盲", BOW, HARM, "敌方单体", "攻击时使目标命中降低{0}%，持续1回合", BLINDNESS, 15 + 10 * better, 1),
        kind + 12: ("破甲", BOW, HARM, "敌方单体", "攻击时使目标防御降低{0}%，持续2回合", LESS_DEFENCE, 10 + 5 * better, 2),
    }
for id, name, arms, text, value in (  # legendary weapons
        (240101, "方天画戟", HORSE, "每次击破敌军，自身攻击提升{0}%", 8), (240103, "丈八蛇矛", FOOT, "每次损失兵力，自身攻击提升{0}%", 3),
        (240104, "万石弓", BOW, "每次命中敌军，自身攻击提升{0}%", 4), (240105, "白羽扇", SAGE, "每次施放计策，自身攻击提升{0}%", 6)):
    SLOT_SKILLS[id] = (name, arms, HELP, "自身", text, (name, "ShenBing", "EFF_ATTACK_ADD_PER", 1), value, 0)

# what troops have by nature, some with an effect and its value; their ids are no levels
TALENTS = {
    10100001: ("普通攻击", 0, HARM, "敌方单体", "对敌方单体造成100%伤害"),
    10100002: ("骑士血脉", HORSE, HELP, "自身", "每次损失兵力，自身攻击提升{0}%", ("血脉", "", "EFF_ATTACK_ADD_PER", 1), 3),
    10100004: ("嗜血", HORSE, HELP, "自身", "每次命中敌军，恢复自身{0}%兵力", CURE, 2),
}
BORN_WITH = {"吕布": 10100002, "马超": 10100004}  # as enemies

# advisers' skills by the first six digits, level 1 to 6
ADVICE = {130100: ("攻统", "攻击", "统率"), 130200: ("防统", "防御", "统率"), 130300: ("体统", "体魄", "统率"), 130400: ("谋统", "谋略", "统率")}


def skill_id(name, level=1):
    """The id of a hero's skill by its name."""
    return next(10000000 + n * 10000 + level for n, s in SKILLS.items() if s[0] == name)


def jade_needed(level):
    return 0 if level == LEVELS else {1: 5, 2: 25}.get(level, 50 * (level - 2))


def skill(id, name, text, targets, kind, arms, *, next=0, picture="", secondary=0, period=0, jade=0, animation=""):
    code, count = TARGETS[targets]
    bow = arms == BOW  # arrows leave the shooter and turn with him
    shown = ["heroSkill" + animation, "0.5,0.5" if bow else 0, "0.5,0.5", 1 if bow else 3] if animation else [0, 0, 0, 3]
    return [id, next, name, text, targets, f"skill_icon_id{id // 100 * 100 + 1}", picture, secondary, kind, period, arms,
            JADE, jade, *shown, 2 if kind != HELP else 0, code, count, 100, 1, "", 1]


def effect(id, kind, value, rounds):
    name, animation, key, once = kind
    file = {"": 0, "ShenBing": "heorSkillShenBing"}.get(animation, "heroSkill" + animation)
    picture = f"skill_eff_{animation.lower()}" if animation else ""
    return [id, name, file, "0.5,0.3", 2, "", once, picture, key, "", "", "", value, "", "", "", 0, 2, 1, 0, rounds, 0, ""]


def main():
    skills, effects, relations = [], [], []
    for n, (name, animation, arms, kind, targets, text, *parts) in SKILLS.items():
        for level in range(1, LEVELS + 1):
            id = skill_id(name, level)
            values = [value + gain * (level - 1) for _, value, gain, _ in parts]
            slow = all(gain < 1 for _, _, gain, _ in parts)  # then each level brings half a percent or a quarter
            values = [v if slow and v % 1 else int(v) for v in values]
            told = [v + 100 if part[0] is DAMAGE else v for v, part in zip(values, parts)]
            skills.append(skill(id, name, text.format(*told), targets, kind, arms, next=id + 1 if level < LEVELS else 0, animation=animation,
                                picture=f"skill_name_{animation.lower()}" if animation else "", period=3 if animation else 0, jade=jade_needed(level)))
            for i, (value, part) in enumerate(zip(values, parts)):
                effects.append(effect((999 + 2 * n + i) * 100 + level, part[0], value, part[3]))
                relations.append([effects[-1][0], id])
    for id, (name, arms, kind, targets, text, *part) in TALENTS.items():
        skills.append(skill(id, name, text.format(*part[1:]), targets, kind, arms))
        if part:
            effects.append(effect(id, *part, 0))
            relations.append([id, id])
    for id, (role, first, second) in ADVICE.items():
        for level in range(1, 7):
            text = f"全军{first}提升{level * 2}%、{second}提升{level * 100}"
            skills.append(skill(id * 100 + level, role, text, "我方全体", HELP, 0, next=id * 100 + level + 1 if level < 6 else 0))
    for id, (name, arms, kind, targets, text, part, value, rounds) in SLOT_SKILLS.items():
        skills.append(skill(id * 100 + 1, name, text.format(value), targets, kind, arms, secondary=1))
        effects.append(effect(id, part, value, rounds))
        relations.append([id, id * 100 + 1])

    by_id = lambda rows: sorted(rows, key=lambda row: row[0])
    write("hero/HeroSkill", "entId*:int nextSkillId:int skillName:text skillDesc:text targetdescribe:text icon:text skillPic:text skillType:int "
          "skilltype2:int roundPeriod:int arms:int switchItemId:int switchItemNum:int skeletonFile:any posRatioAttack:any posRatioDefence:any "
          "coordinate:int hurtType:int target:int targetNum:int percent:int ownSkill:int pic:text zorder:int", by_id(skills))
    write("hero/HeroSkillEffect", "effId*:int effname:text skeletonFile:any posRatio:text zorder:int animiName:text justOnce:int effPic:text "
          "effKey1:text effKey2:text effKey3:text effKey4:text Para1:any Para2:any Para3:any Para4:any effType:int effFireAt:int isShow:int "
          "percent:int round:int target:int childType:text", by_id(effects))
    write("hero/HeroSkillEffectRela", "effId*:int skillId:int", by_id(relations))


if __name__ == "__main__":
    main()
