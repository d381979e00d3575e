"""The things that players own, 80 units wide, without a ground: the cell around them shows the quality."""
from kit import *

# Equipment comes in sets, told apart by colour: body and trimming.
SETS = {"粗布": ("#cdb893", "#8d7450"), "草编": ("#d8bd6b", "#8d7430"), "木柄": ("#aeb4ba", "#8d6440"), "熟皮": ("#a8703f", "#5e3b20"),
        "牛皮": ("#a8703f", "#5e3b20"), "环首": ("#b9c0c6", "#9b3b2b"), "铁叶": ("#8e98a0", "#4f5a63"), "铁底": ("#8e98a0", "#4f5a63"),
        "百炼": ("#c4d0d8", "#3d5a75"), "精钢": ("#b5cbdc", "#3f6f96"), "追风": ("#7ec3d8", "#2f6f8a"), "点钢": ("#b5cbdc", "#3f6f96"),
        "虎头": ("#f0a13c", "#8c3f1b"), "龙泉": ("#a9d8e8", "#2f6fa0"), "青龙": ("#49b896", "#d9b04c"), "白虎": ("#f2f0ea", "#8fa3b5"),
        "朱雀": ("#e8553c", "#f2c14e"), "玄武": ("#4a5f86", "#9cc0dd"), "麒麟": ("#f2c14e", "#2f8a72"), "飞熊": ("#9a6a4a", "#e0b070"),
        "鸾凤": ("#e88ab8", "#f6d27a"), "烛龙": ("#8c2a3c", "#f08a3c"), "武神": ("#ffd24a", "#c8321f"), "霸王": ("#ffd24a", "#c8321f"),
        "倚天": ("#cfeeff", "#e0b030"), "桃木": ("#b5764a", "#c8452f"), "青铜": ("#7fa38a", "#c8452f"), "白玉": ("#eef6ee", "#3f9a83"),
        "传国": ("#d8f0dc", "#e0b030")}


def helmet(p, body, trim):
    p.shape("M40,6 Q34,12 37,20 L43,20 Q48,12 40,6Z", trim)
    p.shape("M40,4 C52,0 62,6 66,16 C58,12 50,12 43,16Z", light(trim, 0.15), trim)
    p.shape("M18,50 Q12,60 16,72 L30,68 L28,48Z", dark(body, 0.1), dark(body, 0.45))
    p.shape("M62,50 Q68,60 64,72 L50,68 L52,48Z", dark(body, 0.1), dark(body, 0.45))
    p.shape("M14,48 C14,26 26,18 40,18 C54,18 66,26 66,48 Q40,40 14,48Z", light(body, 0.3), dark(body, 0.15))
    p.shape("M10,50 Q40,36 70,50 L68,57 Q40,44 12,57Z", trim, dark(trim, 0.25))
    p.shape("M40,24 L46,34 L40,44 L34,34Z", light(trim, 0.4), trim, width=1.4)
    p.line("M23,38 Q25,28 33,24", "#ffffff@60", 2.2)


def armour(p, body, trim):
    p.shape("M22,14 L8,24 L10,38 L22,36Z", trim, dark(trim, 0.3))
    p.shape("M58,14 L72,24 L70,38 L58,36Z", trim, dark(trim, 0.3))
    p.shape("M22,12 L32,8 Q40,18 48,8 L58,12 L60,46 L20,46Z", light(body, 0.3), dark(body, 0.1))
    for y in (22, 30, 38):
        p.line("M22,%d Q40,%d 58,%d" % (y, y + 7, y), dark(body, 0.35), 1.4)
    p.shape("M20,46 L60,46 L69,74 Q40,80 11,74Z", body, dark(body, 0.4))
    for x0, x1 in ((30, 25), (40, 40), (50, 55)):
        p.line("M%d,50 L%d,77" % (x0, x1), dark(body, 0.45), 1.5)
    p.line("M16,60 Q40,66 64,60", trim, 2)
    p.rect(17, 43, 46, 8, 3, trim, dark(trim, 0.3))
    p.circle(40, 28, 8, light(trim, 0.45), trim)
    p.circle(40, 28, 3.4, "#ffffff@70", "#ffffff@10", None)


def boots(p, body, trim):
    for x in (0, 24):
        p.shape("M%d,14 L%d,14 L%d,46 Q%d,52 %d,58 L%d,68 L%d,68 L%d,48Z" % (14 + x, 32 + x, 31 + x, 46 + x, 49 + x, 49 + x, 14 + x, 16 + x),
                light(body, 0.25), dark(body, 0.25))
        p.shape("M%d,64 L%d,64 L%d,71 L%d,71Z" % (12 + x, 50 + x, 49 + x, 13 + x), dark(trim, 0.3), dark(trim, 0.5))
        p.shape("M%d,10 L%d,10 L%d,20 L%d,20Z" % (12 + x, 34 + x, 33 + x, 13 + x), trim, dark(trim, 0.2))
        p.line("M%d,36 L%d,34" % (16 + x, 31 + x), trim, 3)


def shaft(p, trim, y0=22, y1=78):
    p.rect(37.6, y0, 4.8, y1 - y0, 2, light(trim, 0.1), dark(trim, 0.4))


def sword(p, body, trim):
    p.shape("M40,2 L46,12 L45,52 L35,52 L34,12Z", light(body, 0.6), body)
    p.line("M40,8 L40,50", dark(body, 0.25), 1.2)
    p.shape("M26,51 Q40,46 54,51 L52,58 Q40,54 28,58Z", trim, dark(trim, 0.25))
    p.rect(36.4, 57, 7.2, 14, 2, dark(trim, 0.4), dark(trim, 0.6))
    p.circle(40, 74, 4.4, light(trim, 0.2), trim)


def knife(p, body, trim):
    p.shape("M36,54 L35,14 Q38,4 50,2 Q47,14 46,54Z", light(body, 0.6), body)
    p.line("M40,52 L40,16", dark(body, 0.25), 1.2)
    p.rect(30, 52, 21, 6, 2.4, trim)
    p.rect(36.8, 57, 7.4, 13, 2, dark(trim, 0.4), dark(trim, 0.6))
    p.circle(40.6, 74, 4.6, None, None, INK, 4.4)
    p.circle(40.6, 74, 4.6, None, None, trim, 2)


def glaive(p, body, trim):
    shaft(p, trim, 34)
    p.shape("M37,40 C30,28 32,12 48,2 C44,12 52,16 52,24 C52,32 46,36 43,40Z", light(body, 0.55), body)
    p.line("M39,34 C35,26 38,16 44,9", "#ffffff@70", 1.8)
    p.circle(40, 42, 4, trim)


def spear(p, body, trim):
    shaft(p, trim, 30)
    p.shape("M32,32 Q26,42 31,48 Q36,44 40,50 Q44,44 49,48 Q54,42 48,32Z", CINNABAR, "#7c1f14")
    p.shape("M40,1 L47,20 L43,33 L37,33 L33,20Z", light(body, 0.6), body)
    p.line("M40,8 L40,31", dark(body, 0.25), 1.2)


def halberd(p, body, trim):
    shaft(p, trim, 20)
    p.shape("M40,0 L45,14 L42,28 L38,28 L35,14Z", light(body, 0.6), body)
    p.shape("M44,18 L50,20 Q62,10 60,30 Q62,48 50,36 L44,38Z", light(body, 0.5), body)
    p.shape("M36,22 L30,24 Q20,18 22,30 Q22,42 30,34 L36,36Z", light(body, 0.4), body)


def hammer(p, body, trim):
    shaft(p, trim, 30)
    for i in range(8):
        p.turned(i * 45, 40, 23)
        p.shape("M36,8 L40,0 L44,8Z", light(trim, 0.3), trim, width=1.4)
        p.done()
    p.circle(40, 23, 16, light(body, 0.4), dark(body, 0.2))
    p.circle(35, 17, 5, "#ffffff@55", "#ffffff@5", None)


def axe(p, body, trim):
    shaft(p, trim, 6)
    p.shape("M42,12 L50,16 Q58,4 66,4 Q74,24 64,44 Q58,42 50,32 L42,34Z", light(body, 0.5), body)
    p.line("M64,9 Q69,24 62,39", "#ffffff@75", 2)
    p.shape("M38,16 L28,14 L22,23 L28,32 L38,30Z", trim)


def bow(p, body, trim):
    p.line("M26,8 L26,72", "#f6ecd8", 1.6)
    p.shape("M26,6 C44,8 46,22 52,30 Q58,40 52,50 C46,58 44,72 26,74 C38,64 36,56 45,48 Q49,40 45,32 C36,24 38,16 26,6Z", light(body, 0.3), dark(body, 0.2))
    p.rect(46, 32, 9, 16, 3, trim)
    p.line("M14,40 L60,40", WOOD_LOW, 3)
    p.shape("M74,40 L60,34 L62,40 L60,46Z", "#dfe7ee", "#8fa0ae")


def fan(p, body, trim):
    for i, a in enumerate((-62, -40, -20, 0, 20, 40, 62)):
        p.turned(a, 40, 58)
        p.shape("M38,56 C26,36 30,12 40,4 C50,12 54,36 42,56Z", "#ffffff" if i % 2 else light(body, 0.7), mix("#ffffff", body, 0.45), width=1.4)
        p.line("M40,54 L40,14", mix(body, "#ffffff", 0.2), 1.1)
        p.done()
    p.shape("M32,52 Q40,46 48,52 L43,62 L37,62Z", trim)
    p.rect(37.4, 60, 5.2, 18, 2, WOOD, WOOD_LOW)


WEAPONS = {"刀": knife, "枪": spear, "剑": sword, "戟": halberd, "锤": hammer, "斧": axe, "弓": bow, "扇": fan}


def pendant(p, body, trim, word):
    p.line("M40,2 L40,16", CINNABAR, 3)
    p.shape("M34,66 L38,60 L42,60 L46,66 L44,79 L36,79Z", CINNABAR, "#7c1f14")
    p.circle(40, 38, 25, light(body, 0.45), dark(body, 0.2))
    p.circle(40, 38, 19, None, None, trim, 2)
    p.text(word, 40, 38, 28, "#fffaf0", dark(body, 0.7), 4)


def imperial_seal(p, body, trim):
    p.shape("M28,34 C22,14 34,6 42,12 C56,4 62,20 52,34Z", light(body, 0.4), dark(body, 0.15))
    p.circle(36, 20, 2.2, INK, INK, None)
    p.rect(14, 32, 52, 20, 4, light(body, 0.4), dark(body, 0.1))
    p.rect(12, 50, 56, 20, 3, trim, dark(trim, 0.3))
    p.text("受命", 40, 60, 15, "#7c1f14")


def book(p, color, word, rolled=False):
    if rolled:
        p.rect(12, 20, 56, 42, 2, PAPER, "#d8c5a0")
        p.text(word, 42, 41, 28, color)
        for x in (8, 62):
            p.rect(x, 14, 10, 54, 4, WOOD, WOOD_LOW)
        return
    p.shape("M20,12 L66,8 L68,66 L22,72Z", "#efe2c4", "#b9a57c")
    p.shape("M14,10 L60,8 L60,68 L14,72Z", light(color, 0.15), dark(color, 0.3))
    p.line("M21,10 L21,71", "#f6ecd8", 1.4)
    for y in (20, 34, 48, 62):
        p.line("M14,%d L21,%d" % (y, y), "#f6ecd8", 1.4)
    p.rect(29, 16, 25, 43, 2, PAPER, "#e6d5b0")
    for i, c in enumerate(word):
        p.text(c, 41.5, (37.5 if len(word) == 1 else 27.5 + 20 * i), 22 if len(word) == 1 else 19, INK)


def gem(p, one, other):
    """Two colours: what it helps with most, and besides."""
    p.shape("M22,14 L58,14 L72,32 L40,72 L8,32Z", light(one, 0.35), dark(one, 0.2))
    p.shape("M40,72 L28,32 L52,32Z", other, dark(other, 0.3), None)
    p.shape("M28,32 L40,14 L52,32Z", light(other, 0.6), light(other, 0.2), None)
    p.line("M8,32 L72,32 M22,14 L28,32 L40,72 L52,32 L58,14 M28,32 L40,14 L52,32", "#ffffff@65", 1.3)
    p.line("M22,14 L58,14 L72,32 L40,72 L8,32Z", INK, 2)
    p.star(58, 20, 7, "#ffffff@95", "#ffffff@80", None, points=4, inner=0.2)


def medal(p, color, word):
    p.shape("M24,4 L38,4 L46,30 L34,34Z", color, dark(color, 0.3))
    p.shape("M56,4 L42,4 L34,30 L46,34Z", light(color, 0.2), dark(color, 0.2))
    p.star(40, 50, 28, light(GOLD, 0.4), GOLD_LOW, points=10, inner=0.86)
    p.circle(40, 50, 18, light(color, 0.2), dark(color, 0.3))
    p.text(word, 40, 50, 23, "#fff3df", dark(color, 0.5))


def gourd(p, color, word):
    p.shape("M34,8 L46,8 L44,18 L36,18Z", WOOD, WOOD_LOW)
    p.circle(40, 27, 13, light(color, 0.35), dark(color, 0.1))
    p.circle(40, 53, 21, light(color, 0.3), dark(color, 0.25))
    p.shape("M28,36 Q40,42 52,36 L51,41 Q40,46 29,41Z", CINNABAR)
    p.text(word, 40, 56, 21, "#fff3df", dark(color, 0.5))
    p.line("M27,48 Q28,42 32,39", "#ffffff@70", 2.4)


def token(p, color, word):
    """A command on a tablet."""
    p.shape("M40,2 L50,10 L30,10Z", GOLD, GOLD_LOW)
    p.shape("M22,10 L58,10 L64,20 L60,66 L40,76 L20,66 L16,20Z", light(GOLD, 0.25), GOLD_LOW)
    p.shape("M26,16 L54,16 L58,23 L55,61 L40,69 L25,61 L22,23Z", light(color, 0.15), dark(color, 0.35), dark(color, 0.6), 1.4)
    p.text(word, 40, 41, 30, "#ffe9b0", dark(color, 0.6))


def charm(p, color, word):
    """A strip of yellow paper with a sign."""
    p.turned(8)
    p.rect(22, 4, 36, 72, 2, "#fbe08a", "#e0ac3f")
    p.rect(26, 8, 28, 64, 1, None, None, color, 1.6)
    p.text(word, 40, 36, 27, color)
    p.line("M34,56 Q40,50 46,56 Q40,62 34,56 M40,54 L40,68", color, 1.8)
    p.done()


def voucher(p, color, word, small=""):
    p.turned(-8)
    p.rect(6, 18, 68, 44, 4, PAPER, "#dcc79b")
    p.rect(10, 22, 60, 36, 2, None, None, color, 1.6)
    p.text(word, 40, 38 if small else 40, 22, color)
    if small:
        p.text(small, 40, 53, 9.5, INK, font="Noto Sans CJK SC")
    p.done()


def hourglass(p, color, small):
    p.shape("M20,12 L60,12 C60,30 46,34 44,40 C46,46 60,50 60,68 L20,68 C20,50 34,46 36,40 C34,34 20,30 20,12Z", "#dff2f7@90", "#9fc8d6@90")
    p.shape("M26,24 L54,24 C50,32 44,33 40,39 C36,33 30,32 26,24Z", color, None, None)
    p.shape("M24,66 C26,56 34,54 40,49 C46,54 54,56 56,66Z", color, None, None)
    for y in (6, 66):
        p.rect(14, y, 52, 8, 3, light(GOLD, 0.2), GOLD_LOW)
    p.rect(18, 30, 44, 19, 5, dark(color, 0.2), dark(color, 0.5), "#fff3df", 1.4)
    p.text(small, 40, 39.5, 13.5, "#fff3df", font="Noto Sans CJK SC")


def crystal(p, color):
    p.shape("M10,66 L18,34 L26,26 L32,66Z", light(color, 0.35), dark(color, 0.2))
    p.shape("M48,66 L54,36 L62,30 L70,66Z", light(color, 0.25), dark(color, 0.25))
    p.shape("M24,70 L28,20 L40,4 L53,22 L55,70Z", light(color, 0.55), dark(color, 0.1))
    p.shape("M40,4 L53,22 L55,70 L42,70Z", dark(color, 0.05), dark(color, 0.4), None)
    p.line("M28,20 L42,26 L53,22 M42,26 L42,70 M40,4 L42,26", "#ffffff@70", 1.3)
    p.line("M24,70 L28,20 L40,4 L53,22 L55,70Z", INK, 1.8)


def soul(p):
    p.glow(40, 44, 38, "#9a6bff", 0.7)
    p.shape("M40,2 C48,18 66,24 62,50 C60,66 50,74 40,74 C28,74 18,66 18,50 C18,38 28,36 28,22 C34,26 36,32 36,36 C42,28 42,14 40,2Z", "#d9c2ff", "#6a35d0")
    p.shape("M40,34 C46,44 52,48 50,58 C48,66 44,68 40,68 C34,68 30,64 30,57 C30,50 38,46 40,34Z", "#ffffff", "#cdb2ff", None)


def coin(p, x, y, r, metal=("#f0b04a", "#a8641f")):
    p.circle(x, y, r, light(metal[0], 0.25), metal[1])
    p.circle(x, y, r * 0.78, None, None, dark(metal[1], 0.15), r * 0.07)
    s = r * 0.5
    p.rect(x - s / 2, y - s / 2, s, s, s * 0.1, dark(metal[1], 0.5), dark(metal[1], 0.6), dark(metal[1], 0.4), r * 0.06)


def coin_pile(p, size):
    if size <= 2:
        p.shape("M28,24 C12,36 8,52 12,66 Q40,78 68,66 C72,52 68,36 52,24Z", "#c98b4a", "#6e421f")
        p.shape("M26,10 Q40,18 54,10 L51,25 L29,25Z", "#b5764a", "#6e421f")
        p.line("M27,25 Q40,30 53,25", CINNABAR, 4)
        coin(p, 40, 50, 13 + size)
        if size == 2:
            coin(p, 14, 68, 9)
            coin(p, 66, 68, 9)
        return
    chest(p, {3: ("#a8703f", "#d9b36a"), 4: ("#7d8791", "#c9d2da"), 5: ("#b5332a", "#ffd24a")}[size], full=True)


def chest(p, colors, full=False, word=""):
    body, metal = colors
    if full:
        p.shape("M12,30 Q14,6 40,6 Q66,6 68,30Z", light(body, 0.15), dark(body, 0.3))
        for x, y in ((22, 32), (58, 32), (40, 28), (31, 36), (49, 36)):
            coin(p, x, y, 9)
    else:
        p.shape("M9,36 Q8,12 24,10 L56,10 Q72,12 71,36Z", light(body, 0.25), dark(body, 0.2))
        p.shape("M22,10 L30,10 L30,36 L20,36 Q18,18 22,10Z", metal, dark(metal, 0.3), width=1.3)
        p.shape("M50,10 L58,10 Q62,18 60,36 L50,36Z", metal, dark(metal, 0.3), width=1.3)
    p.rect(8, 36, 64, 34, 4, body, dark(body, 0.4))
    for x in (20, 50):
        p.rect(x, 36, 10, 34, 1, metal, dark(metal, 0.35), width=1.3)
    p.rect(7, 34, 66, 7, 2, metal, dark(metal, 0.25))
    if word:
        p.seal(word, 40, 50, 24)
    else:
        p.rect(33, 36, 14, 17, 3, light(metal, 0.35), metal)
        p.circle(40, 43, 2.6, INK, INK, None)


def logs(p, size):
    spots = [(24, 56), (44, 56), (34, 40), (62, 56), (52, 40), (43, 25)][:3 if size == 1 else 6]
    for x, y in spots:
        p.shape("M%g,%g L%g,%g L%g,%g L%g,%g Z" % (x - 2, y - 10, x + 12, y - 16, x + 16, y + 3, x + 3, y + 10), "#9a6638", "#5e3b20")
        p.circle(x, y, 10.4, "#f0cd92", "#c9975a")
        p.circle(x, y, 6, None, None, "#9a6638", 1.2)
        p.circle(x, y, 2.4, None, None, "#9a6638", 1.2)


def cart(p, size):
    p.moved(0, -8)
    for i in range(4 + 2 * (size - 3)):
        p.rect(12 + (i % 2) * 4, 42 - i * 5, 52, 7, 3, "#d8a566", "#8a5a30", width=1.4)
    p.done()
    p.shape("M6,40 L70,40 L66,54 L12,54Z", "#b5332a" if size == 5 else "#8a5a30", WOOD_LOW)
    p.line("M66,44 L78,36", WOOD_LOW, 4)
    for x in (22, 54):
        p.circle(x, 60, 12, None, None, INK, 6)
        p.circle(x, 60, 12, None, None, GOLD if size == 5 else "#b5764a", 3)
        p.line("M%d,49 L%d,71 M%d,60 L%d,60" % (x, x, x - 11, x + 11), INK, 2)
        p.circle(x, 60, 3, GOLD, GOLD_LOW, width=1)


def horn(p, color, big):
    p.shape("M10,34 L24,30 L62,8 Q72,36 62,62 L24,46 L10,44Z", light(color, 0.3), dark(color, 0.2))
    p.circle(62, 35, 8, dark(color, 0.3), dark(color, 0.6), ry=27)
    p.shape("M24,46 L34,49 L38,68 L28,70Z", GOLD, GOLD_LOW)
    if big:
        p.seal("千", 34, 38, 18)


def ingot(p, x=40, y=44, s=1.0, metal=("#ffd24a", "#c07f12")):
    p.moved(x - 40 * s, y - 44 * s, s)
    p.circle(40, 36, 17, light(metal[0], 0.5), metal[0], ry=16)
    p.shape("M4,30 C16,36 26,44 40,44 C54,44 64,36 76,30 C76,52 64,66 40,66 C16,66 4,52 4,30Z", light(metal[0], 0.15), metal[1])
    p.line("M12,42 Q18,56 32,60", "#ffffff@75", 2.6)
    p.done()


def bag(p, color, word):
    p.shape("M28,26 C10,38 6,54 12,68 Q40,78 68,68 C74,54 70,38 52,26Z", light(color, 0.2), dark(color, 0.35))
    p.shape("M24,10 Q32,16 40,10 Q48,16 56,10 L52,26 L28,26Z", light(color, 0.3), dark(color, 0.1))
    p.line("M26,27 Q40,32 54,27", GOLD, 4.4)
    p.circle(40, 50, 15, light(GOLD, 0.3), GOLD_LOW)
    p.text(word, 40, 50, 20, "#7c1f14")


def gift(p, color, word, ribbon=GOLD):
    p.rect(12, 34, 56, 38, 4, light(color, 0.1), dark(color, 0.3))
    p.rect(8, 24, 64, 14, 4, light(color, 0.3), dark(color, 0.1))
    p.rect(35, 24, 10, 48, 1, light(ribbon, 0.2), dark(ribbon, 0.2), width=1.2)
    p.shape("M40,24 C22,26 14,8 26,6 C36,4 40,16 40,24 C40,16 44,4 54,6 C66,8 58,26 40,24Z", light(ribbon, 0.3), ribbon)
    if word:
        p.seal(word, 40, 54, 26)


TRIGRAMS = {"乾": "111", "兑": "110", "离": "101", "震": "100", "巽": "011", "坎": "010", "艮": "001", "坤": "000"}  # from below


def trigram(p, x, y, w, lines, color):
    h = w * 0.2
    for i, full in enumerate(lines):
        top = y + w * 0.36 - i * w * 0.34 - h / 2
        parts = [(x - w / 2, w)] if full == "1" else [(x - w / 2, w * 0.42), (x + w * 0.08, w * 0.42)]
        for left, width in parts:
            p.rect(left, top, width, h, h * 0.25, color, color, None)


def god_piece(p, color, word):
    """A plate of the eight trigrams; each set has its colour and its jewel."""
    p.star(40, 40, 39, light(GOLD, 0.3), GOLD_LOW, points=8, inner=0.86)
    p.star(40, 40, 32, light(color, 0.25), dark(color, 0.35), dark(color, 0.6), 1.4, points=8, inner=0.88)
    trigram(p, 40, 29, 25, TRIGRAMS[word], "#fff3df")
    p.text(word, 40, 54, 20, "#ffe9b0", dark(color, 0.6))


GOD_SETS = {1: "#c8321f", 2: "#2f7fd0", 3: "#8a6a4a", 4: "#e08a1f", 5: "#7a46c8", 6: "#2f8a72"}


def trigram_map(p, color, word):
    p.rect(10, 8, 60, 64, 3, PAPER, "#d8c5a0")
    p.circle(40, 40, 24, None, None, color, 2)
    for i, lines in enumerate(TRIGRAMS.values()):
        p.turned(i * 45)
        trigram(p, 40, 22, 9, lines, color)
        p.done()
    p.circle(40, 40, 10, "#ffffff", "#ffffff", INK, 1.4)
    p.shape("M40,30 C54,30 54,50 40,50 C33,50 33,40 40,40 C47,40 47,30 40,30Z", INK, INK, None)
    for x in (4, 68):
        p.rect(x, 4, 8, 72, 3, CINNABAR, "#7c1f14")
    p.seal(word, 62, 16, 18)


GEM = {"攻": "#e03c28", "防": "#2f7fe0", "体": "#38a846", "敏": "#a04ae0", "统": "#e0a020"}
BOOK = {2: "#5f7f5a", 3: "#2f5f8a", 4: "#6a3f8a", 5: "#b5561f", 6: "#a3261a"}


def draw(name, kind, quality):
    """The thing of that name; `kind` is the item's childType."""
    p = Pic(80)
    short = name.split("（")[0]
    if kind in ("61", "62", "63", "64"):
        body, trim = SETS.get(name[:2], SETS["铁叶"])
        if kind == "63":
            weapon = glaive if name == "青龙刀" else WEAPONS.get(name[-1], sword)
            p.turned(0 if weapon in (bow, fan) else 38)
            p.moved(-8, -8, 1.2) if weapon not in (bow, fan) else p.moved(0, 0)
            weapon(p, body, trim)
            p.done()
            p.done()
        else:
            {"61": helmet, "62": armour, "64": boots}[kind](p, body, trim)
    elif kind == "65":
        body, trim = SETS.get(name[:2], SETS["铁叶"])
        if name == "传国玉玺":
            imperial_seal(p, body, trim)
        else:
            pendant(p, body, trim, {"桃木": "桃", "青铜": "铜", "白玉": "玉", "青龙": "龙", "白虎": "虎", "朱雀": "雀", "玄武": "武", "麒麟": "麟", "烛龙": "烛"}.get(name[:2], name[0]))
    elif kind == "66":
        title = {"六韬": "六韬", "三略": "三略", "战国策": "国策", "司马法": "司马", "太公阴符": "阴符", "鬼谷子": "鬼谷", "孟德新书": "孟德", "孙膑兵法": "孙膑"}
        if name.endswith("残卷"):
            book(p, BOOK[quality], name[0], rolled=True)
        else:
            book(p, BOOK[quality], title.get(name, name[:2]))
    elif kind == "331":
        gem(p, GEM[name[2]], GEM[name[3]])
    elif kind == "332":
        medal(p, GEM[name[3]], name[3])
    elif kind in ("231", "232"):
        hourglass(p, "#e08a1f" if kind == "231" else "#c8321f", name.split("（")[1].rstrip("）").replace("分钟", "分").replace("小时", "时"))
    elif kind.startswith("35"):
        god_piece(p, GOD_SETS[quality], name[-1])
    elif "体力药" in name:
        gourd(p, "#4fb096" if name[0] == "小" else "#e0552f", "体")
    elif name.endswith("易容丹"):
        p.glow(40, 44, 38, "#ffd24a", 0.6)
        p.circle(40, 46, 24, "#ffe9b0", "#c8321f")
        p.text(name[0], 40, 47, 28, "#fff3df", "#7c1f14")
    elif name.startswith("铜币"):
        coin_pile(p, {"小袋": 1, "大袋": 2, "木箱": 3, "铁箱": 4, "宝箱": 5}[name[2:]])
    elif name.startswith("木材"):
        size = {"小捆": 1, "大捆": 2, "小车": 3, "大车": 4, "商队": 5}[name[2:]]
        logs(p, size) if size < 3 else cart(p, size)
    elif name == "升星符":
        charm(p, "#c8321f", "星")
    elif name in ("行军符", "强攻符", "进阶兵符"):
        charm(p, "#2f6fa0" if name[0] == "行" else "#c8321f", {"行": "行", "强": "攻", "进": "阶"}[name[0]])
    elif name.endswith("令"):
        token(p, {2: "#2f8a5a", 3: "#2f6fb0", 4: "#7a3fb0", 5: "#c8521f"}[quality],
              {"真武令": "武", "招贤令": "贤", "转国令": "国", "购买令": "购", "小行军令": "行", "大行军令": "军", "小征兵令": "征", "大征兵令": "兵", "迁城令": "迁",
               "破阵令": "破"}.get(name, name[0]))
    elif name in ("精炼石", "紫晶石", "蓝晶石"):
        crystal(p, {"精": "#4fb096", "紫": "#a04ae0", "蓝": "#2f8fe0"}[name[0]])
    elif name == "武魂":
        soul(p)
    elif name == "断玉":
        p.circle(40, 40, 30, "#dff5e4", "#3f9a83")
        p.circle(40, 40, 10, "#1f4f44", "#173a32")
        p.c.set_operator(cairo.OPERATOR_CLEAR)
        p.shape("M42,4 L36,18 L44,30 L40,40 L45,52 L38,64 L42,78 L48,78 L44,64 L51,52 L46,40 L50,30 L42,18 L48,4Z", "#000000")
        p.c.set_operator(cairo.OPERATOR_OVER)
    elif name in ("千里传音", "小喇叭"):
        horn(p, "#c8521f" if name[0] == "千" else "#3f9a83", name[0] == "千")
    elif name in ("扫荡券", "改名卡"):
        voucher(p, "#2f6fb0" if name[0] == "扫" else "#a3261a", name[:2])
    elif "八卦图" in name:
        trigram_map(p, {"山": "#2f8a5a", "雷": "#c8321f", "天": "#2f5f9a"}[name[0]], name[0])
    elif name.startswith("兵法") or name.startswith("治国策"):
        word = name[-2] if name[0] == "兵" else name[4]
        book(p, BOOK[quality], {"兵": "兵法", "治": "治国"}[name[0]], False)
        p.seal({"入": "壹", "精": "贰", "大": "叁", "真": "肆", "初": "初", "上": "上", "中": "中", "下": "下", "全": "全"}[word], 63, 17, 22)
    elif name == "元宝":
        ingot(p)
    elif name == "公会福袋":
        bag(p, "#c8321f", "福")
    elif name in ("宝石匣", "青铜宝箱", "白银宝箱"):
        chest(p, {"宝": ("#5a3f9a", "#e9c46f"), "青": ("#5f8a72", "#d0a860"), "白": ("#8a9aaa", "#f2f5f8")}[name[0]], word="宝" if name[0] == "宝" else "")
    elif "宝箱" in name:
        chest(p, ("#b5332a", "#ffd24a") if "真武" in name else ("#3f7a9a", "#e9c46f"), word="阁" if "真武" in name else "活")
    else:
        words = {"吴国": ("国", "#c23a2b"), "首充": ("首", "#d9a021"), "贵族1特": ("惠", "#7a3fb0"), "贵族1每": ("日", "#2f6fb0"), "周一": ("周", "#3f9a83"), "10级": ("级", "#2f8a5a"),
                 "成长": ("长", "#e08a1f"), "在线": ("时", "#4a90c0"), "竞技": ("竞", "#a3261a"), "真武": ("武", "#5a3f9a"), "第1日签": ("签", "#3f9a83"),
                 "第1日贵": ("贵", "#d9a021"), "采集": ("金", "#c08a1f"), "协防": ("防", "#2f6fb0"), "讨伐": ("讨", "#a3261a")}
        word, color = next((v for k, v in words.items() if short.startswith(k)), ("礼", CINNABAR))
        gift(p, color, word)
    return p
