#!/usr/bin/env python3
"""Draws all pictures of the game into res/: sheets "x.png" with their lists "x.frames". Run from the repo's root; needs
python3-cairo and python3-pil. What it writes is committed."""
import io
import os
import sys
from collections import defaultdict

from PIL import Image

import city
import items
import people
import views
from signs import *

DATA = "src/game/config/Data/"
sheets = defaultdict(dict)  # sheet: name: picture


def rows(table):
    lines = [line.rstrip("\n").split("\t") for line in open(DATA + table + ".tsv", encoding="utf-8")]
    columns = [c.split(":")[0].rstrip("*") for c in lines[0]]
    return [dict(zip(columns, line)) for line in lines[1:]]


def put(sheet, name, picture):
    """Adds a picture; the first one of a name stands."""
    name += ".png"
    assert not any(name in pictures for other, pictures in sheets.items() if other != sheet), name
    sheets[sheet].setdefault(name, picture)


def smaller(size, drawn):
    """A drawing of 80 units at another size."""
    p = Pic(size)
    p.c.scale(size / 80 / drawn.pixels, size / 80 / drawn.pixels)
    p.c.set_source_surface(drawn.surface, 0, 0)
    p.c.get_source().set_filter(cairo.FILTER_BEST)
    p.c.paint()
    return p


def goods():
    for item in rows("goods/Item"):
        icon = item["iconPath"]
        if icon.startswith("item_icon"):
            if icon + ".png" not in sheets["item_icon_pvr"]:
                put("item_icon_pvr", icon, smaller(72, items.draw(item["itemName"], item["childType"], int(item["color"]))))
        elif icon.startswith("item_godEquip"):
            if icon + ".png" not in sheets["godEquip_icon"]:
                put("godEquip_icon", icon, smaller(72, items.draw(item["itemName"], item["childType"], int(icon[-4]))))
    for row in rows("main/armpiecespecial"):
        item = next(i for i in rows("goods/Item") if i["entId"] == row["itemId"])
        put("godEquip_icon", row["icon"], smaller(72, items.draw(item["itemName"], item["childType"], 5)))
    for slot_ in range(9):
        p = Pic(92)
        p.star(46, 46, 45, light(GOLD, 0.1), GOLD_LOW, points=8, inner=0.86)
        p.star(46, 46, 37, "#4b3a52", "#241b28", "#1a1014", 1.4, points=8, inner=0.88)
        if slot_:
            trigram(p, 46, 47, 34, list(TRIGRAMS.values())[slot_ - 1], "#ffffff@30")
        put("godEquip_icon", "comm2_godEquip_BG_%d_0" % slot_, p)
    for star_ in range(1, 7):
        p = Pic(92)
        color = QUALITY[(star_ + 5) // 2]
        p.rect(5, 5, 82, 82, 9, dark(color, 0.45), dark(color, 0.7), INK, 7)
        p.rect(5, 5, 82, 82, 9, None, None, light(color, 0.2), 4)
        put("godEquip_icon", "main_hero_godEquip_kuang%d" % star_, p)
    for i, suit in enumerate(("破军", "奔雷", "磐石", "贯日", "玄机", "天罡"), 1):
        put("godEquip_icon", "uizi_godEquip_union%d" % i, word(suit, 30, light(GOD_SETS[i], 0.35)))


def heads():
    for name, look in people.HEROES.items():
        put("hero_head_pvr", "hero_head_%s_0" % name, people.square(look))
        put("hero_head_2_pvr", "hero_head_%s_2" % name, people.circle(look))
    put("hero_head_pvr", "hero_head_1_80001006", people.square(people.HEROES["chengpu"]))
    for hero in rows("hero/SysHero"):
        name, number = hero["card"].rsplit("_", 1)
        put("hero_card_pvr_" + number, hero["card"], people.card(people.HEROES[name]))
    put("hero_card_pvr_1", "wenpin_1", people.card(people.HEROES["wenpin"]))
    for sex in "MF":
        for i in range(1, 13):
            put("kinghead_pvr", "kinghead_0_%s_%d" % (sex, i), people.square(people.player(sex, i), 72))
            put("kinghead_pvr", "kinghead_1_%s_%d" % (sex, i), people.circle(people.player(sex, i), 72))
    kings = ["sunquan", "caocao", "liubei", "lvbu"]
    for i, name in enumerate(kings, 1):
        put("kinghead_pvr", "kinghead_0_%d" % i, people.square(people.HEROES[name], 72))
    put("kinghead_pvr", "kinghead_0_5", people.square(people.HEROES["yuanshao"], 72))
    for name in ("linshi_touxiang_4", "chat_linshitouxiang"):
        put("kinghead_pvr", name, people.circle(people.player("M", 3), 72))
    everybody = {**people.HEROES, **people.OTHERS}
    for row in rows("main/Scene") + rows("main/GuideStep"):
        name = row["sysHeroId"].removeprefix("NPC_")
        if name in everybody:
            put("comm_3", "NPC_" + name, people.card(everybody[name], 220, 240, named=False))
            put("comm_3", "NPC_name_" + name, plate(130, 38, CINNABAR, everybody[name].name))
    put("comm_3", "king_boy", people.card(people.Look("主公", "#c23a2b", "coronet", skin=people.PALE, hat_color="#e9c46f"), 220, 240, named=False))
    for name in ("diaochan", "panfeng", "shibing"):
        put("comm_3", "NPChead_" + name, people.square(everybody[name]))


def skills():
    schools = {"1001": "cavalry", "1008": "foot", "1015": "bow", "1021": "plan", "13": "plain", "21": "war", "22": "war", "24": "cavalry"}

    def color(icon):
        number = icon.removeprefix("skill_icon_id")
        return SCHOOLS[[school for first, school in schools.items() if number[:len(first)] >= first][-1]] if number[:2] != "12" else SCHOOLS["war"]

    for row in rows("hero/HeroSkill"):
        if row["icon"]:
            name = row["skillName"]
            if row["icon"] + ".png" not in sheets["skill_icon_pvr"]:
                put("skill_icon_pvr", row["icon"], skill(SKILL_WORDS.get(name, name[0]), color(row["icon"])))
        if row["skillPic"]:
            put("title_words", row["skillPic"], word(row["skillName"], 40, "#ffd24a", "#7c1f14", -3))
    for row in (row for row in rows("battle/WarSkill") if row["icon"].startswith("skill")):
        put("skill_icon_pvr", row["icon"], skill(SKILL_WORDS.get(row["des"], row["des"][0]), SCHOOLS["war"]))
    for number, sign in ((12010001, "军"), (12010002, "攻"), (12010011, "防")):
        put("skill_icon_pvr", "skill_icon_id%d" % number, skill(sign, SCHOOLS["war"]))
    for hero in rows("hero/SysHero"):
        if hero["skillPic"]:
            put("title_words", hero["skillPic"], word(hero["name"], 44, "#ffe9b0", "#7c1f14", -4))
    for row in rows("hero/HeroSkillEffect"):
        words = {"chenmo": "沉默", "chongzheng": "重整", "ganglie": "刚烈", "hunluan": "混乱", "lingqiao": "灵巧", "pojia": "破甲", "qiaozhanattack": "巧战",
                 "qiaozhandefence": "坚守", "shenbing": "神兵", "wushenyinghunattack": "武神", "wushenyinghundefence": "英魂", "yuxue": "浴血", "zhimang": "致盲"}
        if row["effPic"]:
            put("title_words", row["effPic"], word(words.get(row["effPic"].rsplit("_", 1)[-1], "奋战"), 30, "#8fe0ff", "#14304a"))
    for tech in rows("main/Technology"):
        name = tech["techName"]
        sign = {"冲锋陷阵": "锋", "结阵坚守": "守", "勇武奋战": "勇", "持久行军": "行", "募集义兵": "募", "百步穿杨": "弓", "其疾如风": "疾", "迅猛突袭": "袭"}.get(name, name[0])
        for icon in ("technology_icon_id" + tech["entId"], tech["iconPath"]):
            if icon:
                put("tech_icon_pvr", icon, skill(sign, "#2f8a72" if tech["techType"] == "Formation" else "#8a5a30"))
    put("tech_icon_pvr", "technology_icon_id10901013", skill("技", "#8a5a30"))


def countries():
    for name in ("wu", "wei", "shu", "lv", "yuan"):
        put("flag_pvr", "comm_country_" + name, country(name, 36))
        put("flag_pvr", "zhujiemian_" + name, country(name, 64, "shield"))
        put("flag_pvr", "GVG_G_country_" + name, country(name, 92, "flag"))
        put("flag_pvr", "createRole_country_" + name, country(name, 92, "shield"))
    for name in ("wu", "wei", "shu", "lv", "yuan", "npc"):
        put("flag_pvr", "comm_fief_" + name, country(name, 36, "shield"))
        put("flag_pvr", "comm_WW_Country_" + name, country(name, 48, "flag"))
    for name in ("wu", "wei", "shu", "lv", "yuan", "qun"):
        put("flag_pvr", "gz_%s_001" % name, country(name, 112, "shield"))
        put("flag_pvr", "WorldWar_cc_%s_t" % name, word(COUNTRY[name][0], 26, "#fff3df", dark(COUNTRY[name][1])))
    for name, key in (("hong", "wu"), ("lan", "wei"), ("lv", "shu"), ("zi", "lv"), ("huang", "yuan"), ("qun", "qun")):
        put("flag_pvr", "WorldWar_cc_" + name, plate(64, 30, COUNTRY[key][1]))
    for i, name in enumerate(("wu", "wei", "shu", "lv", "yuan", "npc"), 1):
        put("flag_pvr", "WW_flagbkg_country_%d" % i, plate(110, 32, COUNTRY[name][1]))
    for i in range(1, 5):
        put("flag_pvr", "flag_%d" % i, guild_flag(i))


def frames():
    for quality in range(2, 8):
        put("comm", "comm_wupin_n_%d" % quality, cell(92, quality))
        put("comm", "comm_juese_jd_%d" % quality, cell(80, quality))
        put("comm_2", "comm_juese_n_%d" % quality, card_ground(200, 270, quality, open_=True))
        put("comm_2", "kapai_bg_%d" % quality, card_ground(200, 270, quality))
        put("comm_1", "general_mingzi_bg_%d" % quality, plate(150, 34, QUALITY[quality]))
        put("comm_1", "comm9_wujiang_juese_bg_%d" % quality, card_ground(120, 120, quality))
        put("comm_1", "wujiang_juesekuang_chang_%d" % quality, card_ground(120, 160, quality, open_=True))
    put("comm", "comm_wupin_n_off", cell(92, 0))
    put("comm", "comm_juese_jd_off", cell(80, 0))
    for name, draw in RESOURCES.items():
        put("comm", name, thing(48, draw))
    for kind in ("toukui", "xiongjia", "wuqi", "xiezi", "shipin", "shuji", "baoshi", "huizhang"):
        put("comm", "comm_heroEquip_" + kind, slot(kind))
    for name, lit in (("comm_wujiang_xing2", 0), ("comm_wujiang_xing2_1", 1), ("comm_wujiang_xing2_0", 2)):
        put("comm", name, star(lit))
    p = Pic(26)
    p.shape("M2,2 L24,2 L2,24Z", "#ffd24a", "#d8701f", INK, 1.4)
    p.text("片", 9, 9, 11, "#5a1a10")
    put("comm", "comm_piece_mark", p)
    for i, kind in enumerate(("qibing", "bubing", "gongbing", "moushi"), 1):
        for level in (1, 2, 3):
            put("comm", "soldier_%s_%d" % (kind, level), soldier(kind, level))
        put("comm", "wujiang_bz_%02d" % i, soldier(kind))
    for i, (sign, color) in enumerate((("元", "#e8a80c"), ("眼", "#9fb0c0"), ("花", "#c8824a")), 1):  # 状元, 榜眼, 探花
        put("comm_1", "rank_%s_title" % ("1st", "2nd", "3rd")[i - 1], rank_medal(color, sign))
        put("comm_1", "rank_paihangbang_diwen00%d" % i, plate(420, 64, color))


def signs():
    """Round signs of activities and missions, and words that screens show as pictures."""
    daily = [lambda p: coin(p, 40, 40, 30), lambda p: logs(p, 2), lambda p: thing_sword(p), lambda p: token(p, "#7a3fb0", "阁"), lambda p: hammer(p, "#8e98a0", GOLD),
             energy, lambda p: gourd(p, "#4fb096", "体"), lambda p: token(p, "#2f6fb0", "贤"), mine, lambda p: book(p, "#2f5f8a", "升级"), lambda p: medal(p, "#c8321f", "将"),
             lambda p: armour(p, "#b5cbdc", GOLD), lambda p: trigram_map(p, "#2f8a5a", "技")]
    for i, draw in enumerate(daily, 1):
        put("renwu_icon_pvr", "Dailyactivity%d" % i, thing(64, draw))
    put("renwu_icon_pvr", "renwu", thing(64, lambda p: book(p, "#a3261a", "令", rolled=True)))
    put("renwu_icon_pvr", "rangevalue", thing(48, lambda p: views.hall(p, 40, 70, 64)))
    put("comm_4", "comm_building", thing(64, gate))
    put("comm_4", "jianzhugong_icon1", people.square(people.Look("工匠", "#7a3fb0", "scarf", "goatee", people.TAN, hat_color="#d9a021"), 84))
    put("comm_4", "comm_friends_bottle", thing(72, friends_bottle))
    put("renwu_icon_pvr", "zhanli", word("战力", 24, "#ffd24a", "#7c1f14"))
    put("comm_3", "month_card_1", smaller(110, thing(80, lambda p: voucher(p, "#a3261a", "月卡"))))
    put("comm_3", "month_card_2", smaller(110, thing(80, lambda p: voucher(p, "#7a3fb0", "尊爵"))))
    for i, (sign, color) in enumerate((("增", "#c08a1f"), ("征", "#c8321f"), ("行", "#2f6fb0"), ("强", "#7a46c8")), 1):
        put("comm_3", "G_buff_00%d" % i, thing(56, lambda p: charm(p, color, sign)))
    battles = ["黄巾", "洛阳", "虎牢", "许昌", "官渡", "赤壁", "汉中"]
    for i, words in enumerate(battles, 1):
        put("comm_3", "risk_words_%d" % i, word(words, 40, "#7c1f14", "#f6ecd8"))
    guides = ["城池国战", "采集竞赛", "跨服争霸", "讨伐贼寇", "日常副本", "国战", "战役", "真武阁", "日常", "贼寇来袭", "国家军队", "名将试炼"]
    for i, words in enumerate(guides, 1):
        p = views.landscape(240, 110, i, 1.5, ["city", "camp", "river"][i % 3])
        p.text(words, 120, 34, 30, "#fff3df", "#7c1f14", 6)
        put("comm_4", "HD_guide%d" % i, p)
    for i, name in enumerate("a_01 a_02 a_03 a_04 b_01 b_02 b_03 c_01 c_05 d_02 d_03 d_06 d_07".split()):
        put("comm_4", name, views.landscape(240, 110, i + 3, 1.5, ["camp", "city", "river"][i % 3]))
    import war  # which needs this file
    for kind in ("xianzhen", "qixie", "zizhong"):
        put("comm_4", "WW_mark_" + kind, war.mark(kind, True))
        put("comm_4", "WW_mark_%s_1" % kind, war.mark(kind, False))
    for number in (1, 2, 3):
        put("comm_4", "comm_PVPmark_%d" % number, war.rank(number))
    chapters = [row for row in rows("main/riskparentscene") if int(row["id"]) <= 36]
    for row in chapters:
        i = int(row["id"])
        p = views.landscape(180, 110, i * 5, 1.5, ["city", "camp", "river"][i % 3])
        p.cut(180, 110, 5)
        p.rect(1.5, 1.5, 177, 107, 4, None, None, GOLD_LOW, 3)
        put("PVErisk_chapter_pic", row["pic"], p)


def gate(p):
    """What opens to the king: a gate tower."""
    p.shape("M4,76 L8,42 L72,42 L76,76Z", "#a89c86", "#6e6452")
    for x in range(9, 70, 13):
        p.rect(x, 36, 8, 8, 1, "#b5a992", "#8a7d66", INK, 1.4)
    p.shape("M28,76 L28,60 Q40,46 52,60 L52,76Z", "#3a2418", "#1e120c")
    p.rect(20, 22, 40, 15, 1, light("#c8452f", 0.1), dark("#c8452f", 0.35), INK, 1.6)
    for x in (27, 40, 53):
        p.rect(x - 3, 25, 6, 9, 1, "#ffe9a8", "#e0a040", INK, 1)
    views.roof(p, 40, 24, 58, 19)


def friends_bottle(p):
    gourd(p, "#d9607a", "")
    p.shape("M40,66 C28,57 27,46 34,45 C38,45 40,49 40,50 C40,49 42,45 46,45 C53,46 52,57 40,66Z", "#fff3df", "#ffd0c0", "#7c1f14", 1.6)


def thing_sword(p):
    p.turned(38)
    sword(p, "#c4d0d8", CINNABAR)
    p.done()
    p.turned(-38)
    sword(p, "#c4d0d8", CINNABAR)
    p.done()


WORDS = """
GVG_G_MEwin 胜 c8321f 64x64|GVG_G_MElose 败 6b7a86 64x64|G_PK_result_win 胜利 c8321f 120x50|G_PK_result_lose 失败 6b7a86 120x50|G_armyType_anemy 敌 c8321f 28x28
G_armyType_zhu 主 c08a1f 28x28|G_armyType_fu 副 3f6fc0 28x28|G_armyType_bei 备 6b7a86 28x28|G_army_state_defence 守 3f6fc0 28x28|G_army_state_hurt 伤 c8321f 28x28
G_army_state_wait 待 6b7a86 28x28|G_army_state_walk 行 2f8a4a 28x28|G_back_btn 返回 8a5a30 96x44|G_btn_goback 撤回 8a5a30 96x44|G_armyPic_1 骑 c8401f 56x56
G_armyPic_2 步 c08a1f 56x56|G_armyPic_3 弓 2f8a4a 56x56|G_armyPic_4 谋 3f6fc0 56x56|Gold_thiefmark_1 贼 6a2f2a 40x40|Gold_thiefmark_2 寇 6a2f2a 40x40
HP_dodgeTitle 闪避 2f8a4a 80x36|HP_duangTitle 暴击 c8321f 80x36|WW_apply_btn_helpApply 助战 2f8a4a 130x48|WW_apply_btn_playerApply 个人报名 2f6fb0 130x48
WW_apply_btn_unionApply 公会报名 c8321f 130x48|WW_biggold_btn 金矿 c08a1f 64x64|WW_fiefmark 封 c8321f 36x36|WW_golden_L 金 c08a1f 64x64|WW_golden_S 金 c08a1f 40x40
bian 边 6b7a86 36x36|cg_jump 跳过 4b3427 90x40|comm_HLG_attack 攻 c8321f 40x40|comm_HLG_defend 防 2f6fb0 40x40|comm_HLG_btn2 战况 c8321f 90x40
comm_HLG_btn3 查看 2f6fb0 90x40|comm_anniu_1_1 · c08a1f 130x48
comm_anniu_2_1 · 2f8a72 130x48|comm_anniu_3_1 · c8321f 130x48|comm_back_btn_backup 返回 8a5a30 80x44|comm_elitelv_1 精英 7a3fb0 90x44
comm_fightingstart_btn_01 开战 c8321f 120x60|comm_shang_btn_01 上 2f8a4a 44x44|comm_shang_btn_02 上 6b7a86 44x44|comm_G_btn_close × c8321f 44x44|formation_flag_blue 守 2f6fb0 40x48
formation_flag_red 攻 c8321f 40x48|gz_chengxiang_001 丞相 7a3fb0 80x36|gz_chengxiang_002 丞相 7a3fb0 80x36|gz_dajiangjun_001 大将军 c8321f 90x36|gz_dajiangjun_002 大将军 c8321f 90x36
gz_taiwei 太尉 2f6fb0 80x36|hero_bei 备 6b7a86 30x30|hero_zhu 主 c8321f 30x30|jianzhugong_btn_enter 进入 2f8a72 90x40
main_hero 将 c8321f 64x64
yj_youjian_guan 信 c08a1f 56x44|yj_youjian_kai 阅 8a7a62 56x44
zhenwuge_kaishitiaozhan_01 挑战 c8321f 110x50|zhenxing_bt 布阵 8a5a30 96x40|zhujiemian_guozhan 国战 c8321f 72x72|zhujiemian_lianming 联盟 2f6fb0 72x72|zhujiemian_wujiang 武将 c08a1f 72x72
zhujiemian_zhenxing 阵型 2f8a72 72x72|zyjs_baoshixiangqian 宝石 7a3fb0 72x72|zyjs_jiaochangshengji 校场 8a5a30 72x72|zyjs_kejishengji 科技 2f8a72 72x72|zyjs_wujiangpeiyang 培养 c08a1f 72x72
zyjs_wujiangshengji 升级 c8321f 72x72|zyjs_zhaomuwujiang 招募 2f6fb0 72x72|zyjs_zhenxingtiaozheng 阵型 2f8a72 72x72|zyjs_zhuangbeiduanzao 锻造 6b7a86 72x72|thiefHouse_1 寨 6a4a3a 72x72
thiefHouse_2 寨 8a2f2a 72x72|toll_gate_0_02 关 8a5a30 56x56|toll_gate_comm 关 6b7a86 56x56|giftBox_01 礼 c8321f 64x64|heroexp1 经 2f8a4a 40x40|heroexp2 验 c08a1f 40x40
comm_jiantoushuxing_shang ↑ 2f8a4a 24x28|comm_jiantoushuxing_xia ↓ c8321f 24x28|comm_right_bt_p 装备 c8321f 90x48
G_mapMark_Lgreen · 8fe06a 12x12|G_mapMark_blue · 2f8fe0 12x12|G_mapMark_red · e03c28 12x12
G_mapMark_yellow · f2c14e 12x12|kinghead_0_18 将 2f6fb0 72x72|main_bag 包 8a5a30 64x64|main_pub 酒 c08a1f 64x64|main_smithy 铁 6b7a86 64x64|comm_G_numbkg · 4b3427 60x28
comm_G_leftBtn1_1 · 8a5a30 130x48|comm9_liebiao_bg_1 · 8a7a62 300x72|comm9_liebiao_bg_2 · c08a1f 300x72|comm9_G_bkg2 · 4b3427 200x80
fighting_hong_xuetiao · c8321f 80x10|fighting_lian_xuetiao · 2f6fb0 80x10
"""


def moving():
    """Pictures that layouts show one after another."""
    for step in range(4):
        for name in ("wu", "wei", "shu", "lv", "yuan", "npc"):
            put("comm_2", "banner_%s_%d" % (name, step + 1), views.banner(*COUNTRY[name], step))
        for name, draw in (("bird", views.bird), ("rider", views.rider), ("ripple", views.ripple), ("forge", views.forge)):
            put("mainSceneUI_effect", "%s_%d" % (name, step + 1), draw(step))


def words():
    """Signs without a drawing are tiles of the skin: they take no room in a texture."""
    tiles = []
    for entry in WORDS.strip().replace("\n", "|").split("|"):
        name, sign, color, size = entry.rsplit(" ", 3)
        w, h = size.split("x")
        tiles.append((name + ".png", w, h, color, "" if sign == "·" else sign))
    return tiles


def view(name, picture):
    """A large picture, kept as a JPEG beside its list."""
    base = os.path.splitext(name)[0]
    image = Image.frombuffer("RGBA", (picture.surface.get_width(), picture.surface.get_height()), bytes(picture.surface.get_data()), "raw", "BGRA", 0, 1)
    os.makedirs(os.path.dirname("res/" + base) or ".", exist_ok=True)
    image.convert("RGB").save("res/" + base + ".jpg", quality=86)
    if not name.endswith(".jpg"):
        write_list(base, ["picture %s.jpg" % base, "part %s 0 0 %d %d" % (name, image.width, image.height)])


def views_all():
    details = ["city", "camp", "river"]
    for i in range(1, 7):
        view("loading_%d.png" % i, views.landscape(1140, 720, i * 3 + 1, 1, details[i % 3], i))
    grounds = ("pub_bkg.png main_pub_bkg.png main_pvp_bkg.png wujiang_bkg.png PVERisk_bkg.png PVErisk_chapter_select.png "
               "PVERisk_chapterMap_bkg.png PVERisk_chapterSelect_bkg.png PVETower_bkg_1.png PVETower_bkg_2.png WW_Apply_bkg.png WW_fiefALL_bkg.jpg GVG_G_bkg.png "
               "fighting_bkg.png WorldWar_fighting_bkg_frame.jpg zhenxing_ditu.png login.png createRole.png").split()
    for i, name in enumerate(grounds):
        if name not in ("main_pvp_bkg.png", "WW_fiefALL_bkg.jpg", "WorldWar_fighting_bkg_frame.jpg"):  # drawn by scripts of their own
            view(name, views.landscape(1140, 720, i + 22, 1, details[(i + 2) % 3], i + 2))
    for i in range(1, 5):
        view("PVERiskMap/map_%02d.png" % i, views.landscape(1140, 720, i + 50, 1, "", i))
    pack("buildings/wall_door_1", {"buildings/wall_door_1.png": views.wall_door()})
    main_city()


def main_city():
    """The city's map and what stands on it; tells the lines that the layout needs."""
    ground = city.ground()
    view("main_city_bkg.png", ground)
    for base, name in (("main_city_bkg", "main_city_bkg.png"), ("main_city_bkg_frame", "main_city_bkg_frame.jpg")):
        write_list(base, ["picture main_city_bkg.jpg", "scale %g" % (ground.pixels / city.SHOWN), "part %s 0 0 %d %d" % (name, ground.w * ground.pixels, ground.h * ground.pixels)])
    ring = Pic(90)
    ring.circle(45, 45, 41, None, None, "#f2c14e", 5)
    pack("zhujiemian_jingyantiao", {"zhujiemian_jingyantiao.png": ring})
    for name, picture, (x, y) in city.spots():
        pack("buildings/" + name, {"buildings/%s.png" % name: picture}, shown=city.SHOWN)
        print(name, "at=%d,%d w=%d h=%d" % tuple(city.SHOWN * n for n in (x, y, picture.w, picture.h)))


def write_list(base, lines):
    os.makedirs(os.path.dirname("res/" + base) or ".", exist_ok=True)
    with open("res/" + base + ".frames", "w", encoding="utf-8") as out:
        out.write("\n".join(lines) + "\n")


def pack(sheet, pictures, more=(), shown=1):
    """Lays the pictures out in rows, the tallest first, and writes sheet and list; `shown` is their size in the game."""
    order = sorted(pictures.items(), key=lambda entry: (-entry[1].surface.get_height(), entry[0]))
    area = sum((p.surface.get_width() + 2) * (p.surface.get_height() + 2) for _, p in order)
    width = min(2048, max(int(area ** 0.5 * 1.05), max(p.surface.get_width() for _, p in order) + 2))
    x = y = row = 0
    places = []
    for name, p in order:
        w, h = p.surface.get_width(), p.surface.get_height()
        if x + w > width:
            x, y, row = 0, y + row, 0
        places.append((name, p, x, y, w, h))
        x, row = x + w + 2, max(row, h + 2)
    page = cairo.ImageSurface(cairo.FORMAT_ARGB32, width, y + row)
    c = cairo.Context(page)
    lines = ["scale %g" % (PIXELS / shown)]
    for name, p, x, y, w, h in places:
        scale = PIXELS / p.pixels
        assert scale == 1, name
        c.set_source_surface(p.surface, x, y)
        c.paint()
        lines.append("part %s %d %d %d %d" % (name, x, y, w, h))
    write_list(sheet, lines + list(more))
    data = io.BytesIO()
    page.write_to_png(data)
    Image.open(data).save("res/%s.png" % sheet, optimize=True)
    return page


def main():
    goods()
    heads()
    skills()
    countries()
    frames()
    signs()
    moving()
    tiles = ["tile %s %s %s tile #%s%s" % (name, w, h, color, " " + sign if sign else "") for name, w, h, color, sign in words()]
    for sheet, pictures in sorted(sheets.items()):
        pack(sheet, pictures, tiles if sheet == "comm_4" else ())
    # The profiles are the heads under another name.
    heads_list = open("res/hero_head_pvr.frames", encoding="utf-8").read().splitlines()
    write_list("hero_head_1_pvr", ["picture hero_head_pvr.png"] + [line.replace("_0.png", "_1.png") for line in heads_list if "_0.png" in line or "scale" in line])
    views_all()


if __name__ == "__main__":
    main()
