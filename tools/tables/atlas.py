"""The atlas: every hero from purple up and every piece of equipment, by colour. Run after heroes.py and goods.py."""
from tsv import read, write

HERO, EQUIPMENT = 1, 2
REACHED = {4: 110, 5: 210, 6: 310}  # the stage from which a colour's entries are told of


def main():
    heroes = [(HERO, int(h["entId"]), int(h["evaluate"])) for h in read("hero/SysHero") if int(h["evaluate"]) >= 4]
    colours = {i["entId"]: int(i["color"]) for i in read("goods/Item")}
    equipment = [(EQUIPMENT, int(e["entId"]), colours[e["entId"]]) for e in read("goods/Equip")]
    entries = heroes + sorted(equipment, key=lambda entry: entry[2])
    write("goods/Atlas", "Id*:int type:int itemId:int color:int risk:int",
          [[id, *entry, REACHED.get(entry[2], 0) if entry[2] > 4 or entry[0] == EQUIPMENT else 0] for id, entry in enumerate(entries, 1)])


if __name__ == "__main__":
    main()
