"""Troop types (four families, each a base army with two branches of four levels) and the advisers."""
from tsv import write

ADVANCE = 30010087  # pays for conversions and advancements

# base army: (family, name, role, beats, beaten by, branches: (name, role, gains of each step))
FAMILIES = {
    10110501: ("QiBing", "骑兵", "突击", "谋士", "弓兵",
               ("虎豹骑", "强攻", "攻击+5%,体魄+3%,统率+200"), ("白马义从", "疾行", "攻击+3%,闪避+5%,统率+200")),
    10110502: ("BuBing", "步兵", "守备", "弓兵", "谋士",
               ("陷阵营", "强攻", "攻击+4%,防御+4%,统率+200"), ("藤甲兵", "坚守", "防御+6%,体魄+3%,统率+200")),
    10110503: ("GongBing", "弓兵", "远射", "骑兵", "步兵",
               ("元戎弩兵", "连射", "攻击+4%,暴击+4%,统率+200"), ("神射营", "狙击", "攻击+5%,命中+4%,统率+200")),
    10110504: ("MouShi", "谋士", "计策", "步兵", "骑兵",
               ("奇门术士", "攻计", "谋略+5%,暴击+3%,统率+200"), ("岐黄医士", "辅佐", "谋略+3%,体魄+5%,统率+200")),
}
RANKS = ["", "精锐", "百战", "无双"]
HERO_LEVELS = [40, 50, 60, 70]  # asked of the hero at each level of a branch
COSTS = [5, 10, 20, 0]

ADVICE = {"攻": 130100, "防": 130200, "体": 130300, "谋": 130400}  # their skills, with the level behind
# kind: (first id, advisers as quality, what they teach and name)
ADVISERS = {
    1: (70100001, "2攻满宠 2防董允 2体阚泽 3谋刘晔 3攻马良 3防费祎 3体顾雍 4谋张纮 4攻程昱 4防蒋琬 4体诸葛瑾 5谋贾诩 5攻法正 5防荀攸 5体鲁肃"),
    2: (70110001, "2体孙乾 2谋逢纪 3攻郭图 3防审配 3体蒯良 4谋许攸 4攻蒯越 4防李儒 5体沮授 5谋田丰"),
}


def advisers():
    for kind, (first, people) in ADVISERS.items():
        for id, (quality, gift, *name) in enumerate(people.split(), first):
            skills = ";".join(["0,0", *(f"{ADVICE[gift] * 100 + level},0" for level in range(1, 7))])
            yield [id, "".join(name), f"{gift}统军师", int(quality), kind, 1, 0, 6, "heroModelMatrixMouShi", "hero_head_jianyong_0", skills]


def main():
    write("hero/ArmyAdviser", "entId*:int name:text description:text quality:int type:int gen:int level:int maxLevel:int model:text picPath:text skills:text",
          advisers())

    rows = []
    for place, (base, (family, name, role, beats, loses, *branches)) in enumerate(FAMILIES.items(), 1):
        firsts = [10110501 + place * 10, 10110505 + place * 10]
        about = f"克制{beats}，对其伤害提高\n受制于{loses}，对其伤害降低"

        def army(id, name, role, level, line, next, hero_level, cost, gains):
            icon = f"wujiang_bz_{place:02}"
            return [id, name, f"ArmyType_{family}", level, ",".join(map(str, line)), next, 40, hero_level, ADVANCE, cost, gains, about, icon, role,
                    f"{name}，擅长{role}", role, role, f"{icon}_2", f"{icon}_3", f"{icon}_ce", f"heroModelMatrix{family}", icon]

        rows.append(army(base, name, role, 1, [base, *firsts], ",".join(map(str, firsts)), 0, 3, branches[0][2]))
        for first, (name, role, gains), other in zip(firsts, branches, (1, 0)):
            for i, rank in enumerate(RANKS):
                line = [base, first + i, firsts[1]] if other else [base, firsts[0], first + i]
                rows.append(army(first + i, rank + name, role, i + 1, line, first + i + 1 if i < 3 else 0, HERO_LEVELS[i], COSTS[i], gains if i < 3 else ""))
    write("battle/Army", "entId*:int armyName:text armyType:text level:int parentEntId:text nextArmyIds:any LVlimit:int limitHeroLv:int costItemId:int "
          "costItemNum:int addValuedes:text armydes:text iconPath:text attackMode:text armyDesc:text attackType:text defenceType:text "
          "iconPath_2:text iconPath_3:text iconPath_ce:text model:text profile:text", rows)


if __name__ == "__main__":
    main()
