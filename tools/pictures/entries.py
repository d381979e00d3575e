"""The signs on round buttons: what lies over the city and the world map, the header bar's menu, the pads at buildings."""
from sheets import pack
from signs import *
import views

SIZE = 60


def plate(p, color):
    """The ground of a sign, the same for all but for its colour."""
    p.circle(40, 40, 38.5, "#f6d98c", "#a8782c", INK, 2)
    p.circle(40, 40, 34, light(color, 0.28), dark(color, 0.25), dark(color, 0.65), 1.6)
    p.clip("M0,0 L80,0 L80,80 L0,80Z")
    p.glow(40, 30, 32, "#fff3d0", 0.42)
    p.done()


def sign(draw, color, size=SIZE, scale=0.82, rise=5):
    p = Pic(size)
    p.c.scale(size / 80, size / 80)
    plate(p, color)
    p.moved(40 - 40 * scale, 40 - rise - 40 * scale, scale)  # a little high: the word stands at the foot
    draw(p)
    p.done()
    return p


def lantern(p):
    p.line("M40,2 L40,14", GOLD_LOW, 3)
    for x in (34, 40, 46):
        p.line("M%d,64 L%d,78" % (x, x), "#ffd24a", 2.4)
    p.circle(40, 38, 27, "#ff6a4a", "#b8261a", ry=23)
    for x in (13, 0):
        p.line("M40,15 C%g,22 %g,54 40,61" % (40 - x * 1.3, 40 - x * 1.3), "#7c1f14", 1.6)
        p.line("M40,15 C%g,22 %g,54 40,61" % (40 + x * 1.3, 40 + x * 1.3), "#7c1f14", 1.6)
    p.rect(28, 11, 24, 7, 2, "#ffe27a", GOLD_LOW)
    p.rect(28, 58, 24, 7, 2, "#ffe27a", GOLD_LOW)


def slips(p):
    """Bamboo slips, some of them ticked."""
    for i in range(4):
        p.rect(12 + i * 14.5, 8, 12, 64, 2, "#f2dc9a", "#c89a4a")
    for y in (20, 58):
        p.line("M8,%d L72,%d" % (y, y), "#b8321f", 3)
    p.line("M22,38 L35,50 L60,24", INK, 11)
    p.line("M22,38 L35,50 L60,24", "#4fc04a", 7)


def calendar(p):
    p.rect(10, 12, 60, 62, 6, "#ffffff", "#e2d6ba")
    p.shape("M10,30 L10,18 Q10,12 16,12 L64,12 Q70,12 70,18 L70,30Z", "#e8553c", "#b8261a")
    for x in (26, 54):
        p.rect(x - 3, 4, 6, 15, 3, "#ffe27a", GOLD_LOW)
    p.text("七", 40, 52, 38, "#b8261a")


def moon_card(p):
    p.turned(-8)
    p.rect(6, 14, 68, 52, 6, "#ffe9a8", "#d89a2f")
    p.rect(12, 20, 56, 40, 3, "#5a6fc0", "#2f3f86", dark("#2f3f86"), 1.4)
    p.circle(38, 40, 14, "#fff6cf", "#ffd24a", width=1.4)
    p.circle(45, 36, 12, "#4a5fae", "#42559e", None)
    for x, y in ((56, 30), (60, 48), (20, 30)):
        p.star(x, y, 4, "#fff6cf", "#ffe27a", None)
    p.done()


def riches(p):
    ingot(p, 26, 56, 0.62)
    ingot(p, 56, 58, 0.62)
    ingot(p, 41, 34, 0.78)


def podium(p):
    for x, y, w, color in ((8, 50, 22, "#c9d2da"), (50, 56, 22, "#e0a070"), (28, 38, 24, "#ffd24a")):
        p.rect(x, y, w, 76 - y, 2, light(color, 0.3), dark(color, 0.2))
    p.text("1", 40, 58, 22, "#7c3f14")
    p.star(40, 19, 17, "#fff0a8", "#f0a01f")


def picture_scroll(p):
    p.rect(12, 18, 56, 44, 2, "#fffaf0", "#e8dcc0")
    p.clip("M13,19 L67,19 L67,61 L13,61Z")
    p.circle(54, 29, 6, "#f0603c", "#d8401f", None)
    p.shape("M10,62 L28,34 L38,48 L48,38 L70,62Z", "#7fb0a8", "#3f7a78", INK, 1.4)
    p.done()
    for x in (8, 64):
        p.rect(x, 10, 9, 60, 3, "#c8452f", "#7c1f14")
        p.rect(x + 1.5, 5, 6, 7, 2, "#ffe27a", GOLD_LOW)
        p.rect(x + 1.5, 68, 6, 7, 2, "#ffe27a", GOLD_LOW)


def bubbles(p):
    p.shape("M30,30 C30,18 74,18 74,38 C74,50 66,54 60,55 L64,68 L48,56 C36,56 30,48 30,40Z", "#8fd0c0", "#3f9a83")
    p.shape("M6,26 C6,4 58,4 58,26 C58,44 40,47 28,46 L12,60 L16,43 C9,40 6,34 6,26Z", "#ffffff", "#e2d6ba")
    for x in (20, 32, 44):
        p.circle(x, 27, 3.6, INK, INK, None)


def gold_mine(p):
    mine(p)
    p.text("!", 62, 20, 34, "#ffe27a", "#b8261a", 6)


def standard(p, color="#d8402a", word="战"):
    p.rect(13, 2, 5, 76, 2, "#f6d98c", GOLD_LOW)
    p.shape("M18,6 L70,6 L62,24 L70,44 L18,44Z", light(color, 0.15), dark(color, 0.25))
    p.text(word, 40, 25, 28, "#fff3df", dark(color, 0.6), 3)


def beacon(p):
    """A tower of the wall with a signal fire."""
    p.shape("M22,76 L28,38 L52,38 L58,76Z", "#c9bda8", "#85776a")
    for y in (50, 62):
        p.line("M26,%d L54,%d" % (y, y), "#6a5c50", 1.4)
    p.shape("M20,40 L20,30 L27,30 L27,35 L36,35 L36,30 L44,30 L44,35 L53,35 L53,30 L60,30 L60,40Z", "#dccfb8", "#9a8c7c")
    p.shape("M28,32 C22,18 36,18 34,2 C46,8 44,16 50,14 C54,22 56,26 50,32Z", "#ffe27a", "#e8501f")
    p.shape("M34,32 C32,24 40,24 40,16 C46,22 48,28 44,32Z", "#fffbe0", "#ffd24a", None)


def blades(p):
    for angle in (40, -40):
        p.turned(angle)
        sword(p, "#c4d0d8", CINNABAR)
        p.done()


def union(p):
    p.rect(10, 4, 60, 6, 3, "#f6d98c", GOLD_LOW)
    p.shape("M15,9 L65,9 L65,62 L40,76 L15,62Z", "#4f86d0", "#24508f")
    p.shape("M20,13 L60,13 L60,59 L40,70 L20,59Z", None, None, GOLD, 2)
    p.text("盟", 40, 38, 30, "#fff3df", "#17345f", 4)


def gauze_hat(p):
    """An official's black hat with its two wings."""
    for side in (1, -1):
        p.shape("M%g,50 L%g,42 Q%g,42 %g,50 Q%g,58 %g,56Z" % tuple(40 + side * n for n in (20, 26, 42, 42, 40, 20)), "#5a5468", "#2c2834")
    p.shape("M18,60 L18,40 Q18,30 26,28 C26,12 54,12 54,28 Q62,30 62,40 L62,60 Q40,52 18,60Z", "#5f5970", "#26222e")
    p.line("M26,30 Q40,38 54,30", "#8f88a4", 2)
    p.shape("M16,54 Q40,44 64,54 L64,64 Q40,54 16,64Z", "#ffe27a", GOLD_LOW)
    p.rect(35, 42, 10, 13, 3, "#a8ecd4", "#3f9a83")


def stall(p):
    p.rect(14, 36, 52, 36, 2, "#b98656", "#6f4a2c")
    p.rect(20, 44, 40, 14, 1, "#5a3a24", "#3a2417")
    for x, color in ((27, "#e8553c"), (40, "#ffd24a"), (53, "#4fb096")):
        p.circle(x, 53, 6, light(color, 0.25), dark(color, 0.15), width=1.4)
    p.rect(12, 58, 56, 7, 1, "#dcae78", "#a87440")
    for i in range(5):
        color = "#e8553c" if i % 2 == 0 else "#fff3df"
        p.shape("M%g,10 L%g,10 L%g,32 Q%g,42 %g,32Z" % (16 + i * 9.6, 25.6 + i * 9.6, 20 + i * 13 - 1, 14 + i * 13 - 1, 8 + i * 13 - 1), light(color, 0.1), dark(color, 0.15), width=1.5)


def gear(p):
    for i in range(8):
        p.turned(i * 45)
        p.rect(32, 3, 16, 20, 3, "#dfe7ee", "#9aa8b4")
        p.done()
    p.circle(40, 40, 27, "#e8eef2", "#8a98a4")
    p.circle(40, 40, 26, "#e2e9ee", "#909eaa", None)
    p.circle(40, 40, 11, "#5a4638", "#3a2a20")


def realm(p):
    """The land under heaven: mountains, a river and three flags."""
    p.clip("M40,6 C59,6 74,21 74,40 C74,59 59,74 40,74 C21,74 6,59 6,40 C6,21 21,6 40,6Z")
    p.rect(0, 0, 80, 80, 0, "#dce8b0", "#9fbf78", None)
    p.shape("M-2,50 C20,40 30,62 48,52 C62,44 70,52 82,46 L82,58 C70,62 62,56 50,64 C30,74 20,52 -2,62Z", "#8fd0e0", "#4f9fc0", "#3f7a96", 1.4)
    for x, y, s in ((18, 42, 1), (32, 40, 1.3), (62, 38, 1.1)):
        p.shape("M%g,%g L%g,%g L%g,%gZ" % (x - 12 * s, y, x, y - 20 * s, x + 12 * s, y), "#a8b8a0", "#5f7f70", INK, 1.6)
        p.shape("M%g,%g L%g,%g L%g,%gZ" % (x - 4 * s, y - 13.4 * s, x, y - 20 * s, x + 4 * s, y - 13.4 * s), "#ffffff", "#eef4f0", None)
    p.done()
    p.circle(40, 40, 34, None, None, INK, 2)
    for x, y, color in ((50, 34, "#c23a2b"), (24, 62, "#3c9a4a"), (58, 66, "#2f6fb0")):
        p.line("M%g,%g L%g,%g" % (x, y, x, y - 22), INK, 3.4)
        p.shape("M%g,%g L%g,%g L%g,%gZ" % (x, y - 23, x + 16, y - 17, x, y - 10), light(color, 0.25), color, INK, 1.6)


def letter(p):
    p.rect(8, 18, 64, 46, 4, "#fffaf0", "#e2d0a8")
    p.line("M10,60 L32,40 M70,60 L48,40", "#b09a70", 2)
    p.shape("M9,20 L71,20 L42,46 Q40,48 38,46Z", "#fffdf6", "#eaddbd")
    p.circle(40, 44, 9, "#f0603c", "#a82a1a")


def array(p):
    """Troops in line: shields in a wedge behind their banner."""
    for x, y in ((40, 14), (25, 32), (55, 32), (10, 52), (40, 52), (70, 52)):
        color = "#e8553c" if y == 14 else "#4f9fd0" if y == 32 else "#5fb070"
        p.shape("M%g,%g L%g,%g L%g,%g Q%g,%g %g,%g Q%g,%g %g,%gZ" % (
            x - 11, y - 9, x, y - 13, x + 11, y - 9, x + 11, y + 8, x, y + 15, x - 11, y + 8, x - 11, y - 9), light(color, 0.3), dark(color, 0.2))
        p.line("M%g,%g L%g,%g" % (x, y - 8, x, y + 9), "#fff3df", 2)


def friends(p):
    """Two cups raised to each other over a table."""
    for side in (1, -1):
        x = 40 + side * 17
        p.turned(-side * 16, x, 40)
        p.shape("M%g,16 L%g,16 Q%g,44 %g,46 L%g,58 L%g,62 L%g,62 L%g,58 L%g,46 Q%g,44 %g,16Z" % (
            x - 15, x + 15, x + 13, x + 3, x + 3, x + 11, x - 11, x - 3, x - 3, x - 13, x - 15), "#ffe9a8", "#d0902a")
        p.circle(x, 17, 14, "#f6b0a0", "#c8452f", width=1.6, ry=4.6)
        p.done()
    for x, y, u, v in ((40, 3, 40, 11), (27, 4, 31, 11), (53, 4, 49, 11)):
        p.line("M%g,%g L%g,%g" % (x, y, u, v), "#fffbe0", 3)


def divine(p):
    """A blade before the eight trigrams."""
    p.star(40, 40, 38, "#b8a0f0", "#6a48b8", points=8, inner=0.84)
    p.circle(40, 40, 25, "#fffaf0", "#d8c8f0", width=1.6)
    for i in range(8):
        p.turned(i * 45)
        trigram(p, 40, 9, 13, format(i, "03b"), "#fff3df")
        p.done()
    p.turned(40)
    sword(p, "#a9d8e8", "#f2b705")
    p.done()


def bars(p):
    for y in (18, 37, 56):
        p.rect(14, y, 52, 10, 4, "#fffaf0", "#d8c49a")


def roll_up(p):
    for y in (56, 34):
        p.shape("M40,%g L66,%g L58,%g L40,%g L22,%g L14,%gZ" % (y - 24, y, y + 8, y - 8, y + 8, y), "#fffaf0", "#d8c49a")


def rise(p):
    p.shape("M40,4 L70,38 L53,38 L53,74 L27,74 L27,38 L10,38Z", "#a8f08a", "#2f9a3c")


def faster(p):
    for x in (8, 38):
        p.shape("M%g,10 L%g,40 L%g,70 L%g,70 L%g,40 L%g,10Z" % (x, x + 18, x, x + 15, x + 35, x + 15), "#ffe27a", "#e8901f")


def cross(p):
    for angle in (45, -45):
        p.turned(angle)
        p.rect(31, 6, 18, 68, 5, "#ffb0a0", "#c8321f")
        p.done()
    p.turned(45)
    p.rect(33, 33, 14, 14, 0, "#e8705a", "#e0604a", None)
    p.done()


def door(p):
    p.shape("M6,24 L40,4 L74,24 L70,30 L10,30Z", "#5f9fc0", "#2f5f80")
    p.rect(14, 29, 52, 46, 1, "#d8603c", "#8f2a1c")
    p.rect(22, 36, 36, 39, 1, "#3a2417", "#1a100b")
    p.shape("M22,36 L34,41 L34,78 L22,75Z", "#c8864a", "#8a5428")
    p.shape("M58,36 L46,41 L46,78 L58,75Z", "#c8864a", "#8a5428")


def home(p):
    """The gate of the player's own city."""
    views.city_wall(p, 40, 74, 68, 34)
    p.rect(30, 50, 20, 24, 9, "#3a2418", "#1e120c", INK, 1.8)
    views.hall(p, 40, 44, 44, 1, "#c4503a")


def question(p):
    p.text("?", 40, 40, 62, "#fffaf0", INK, 7)


RED, BLUE, GREEN, BROWN, PURPLE, TEAL = "#a8402c", "#3f6a94", "#4f8048", "#80583a", "#6a4a94", "#37807a"
SIGNS = {
    # Over the city
    "activity": (lantern, BROWN), "liveness": (slips, TEAL), "seven_days": (calendar, BLUE), "presents": (lambda p: gift(p, "#e8553c", ""), PURPLE),
    "month_card": (moon_card, BROWN), "first_charge": (lambda p: chest(p, ("#c8452f", GOLD), True), PURPLE), "charge": (riches, RED),
    "ranking": (podium, BLUE), "news": (picture_scroll, GREEN), "compensation": (lambda p: gift(p, "#4f9fd0", ""), RED),
    "chat": (bubbles, BLUE), "tasks": (lambda p: book(p, "#a3261a", "令", rolled=True), GREEN), "gold_warning": (gold_mine, PURPLE),
    "country_war": (standard, BLUE), "war_news": (beacon, BLUE), "campaigns": (blades, TEAL), "guild": (union, RED), "offices": (gauze_hat, RED),
    "shop": (stall, GREEN), "settings": (gear, BROWN), "god_gift": (lambda p: god_piece(p, "#7a4fd0", "乾"), BLUE), "mail": (letter, TEAL),
    # The header bar's menu
    "heroes": (lambda p: helmet(p, "#c4d0d8", "#c8452f"), BLUE), "formation": (array, BROWN), "bag": (lambda p: bag(p, "#c08a4a", ""), GREEN),
    "friends": (friends, RED), "god_equipment": (divine, PURPLE), "menu": (bars, BROWN), "menu_up": (roll_up, BROWN),
    # Over the world map
    "fief": (lambda p: views.hall(p, 40, 72, 62), GREEN), "home": (home, RED), "help": (question, BLUE),
    # At buildings
    "level_up": (rise, BROWN), "enter": (door, GREEN), "cancel": (cross, BROWN), "ingots": (ingot, RED), "speed": (faster, BLUE),
    "free": (lambda p: token(p, "#c8321f", "免"), BLUE),
}


if __name__ == "__main__":
    pictures = {"entry_%s.png" % name: sign(*look) for name, look in SIGNS.items()}
    pictures["entry_realm.png"] = sign(realm, TEAL, 84, 0.98, 0)
    pack("entries", pictures)
