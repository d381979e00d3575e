#!/usr/bin/env python3
"""Writes the tables that follow wholly from others: the entity table and the index tables. Run by the build."""
import collections
import os
import sys

DATA = "src/game/config/Data/"


def read(name):
    """The rows as dictionaries; "*" gives the key."""
    if not os.path.exists(DATA + name + ".tsv"):
        return []
    with open(DATA + name + ".tsv", encoding="utf-8") as file:
        columns = [column.split(":")[0] for column in file.readline().rstrip("\n").split("\t")]
        lines = [line.rstrip("\n").split("\t") for line in file]
    key = next(i for i, column in enumerate(columns) if column.endswith("*"))
    columns[key] = columns[key][:-1]
    return [{**dict(zip(columns, cells)), "*": cells[key]} for cells in lines if len(cells) == len(columns)]


def write(name, header, rows):
    path = DATA + name + ".tsv"
    with open(path + ".new", "w", encoding="utf-8") as file:
        for row in [header.split(), *rows]:
            file.write("\t".join(map(str, row)) + "\n")
    os.replace(path + ".new", path)


def ids(name):
    return {row["entId"] for row in read(name)}


def entities():
    special = [("EQUIP", ids("goods/Equip")), ("GEM", ids("goods/Gem")), ("ARMPIECE", ids("main/armpiece")),
               ("ITEM_BUFF", ids("main/EntityEffect"))]
    for item in read("goods/Item"):
        kind = next((kind for kind, members in special if item["entId"] in members), "DROPPACK" if item["type"] == "8" else "ITEM")
        yield item["entId"], kind
    for kind in read("Type"):
        if kind["lujing"] != "goods/Item" and kind["Id"] != "GUILD_TECH":
            for row in read(kind["lujing"]):
                yield row["*"], "GUILD_TECH" if row.get("target") == "1" and kind["Id"] == "TECH" else kind["Id"]


def index(name, columns, needed):
    """The rows' keys under the joined values of some columns."""
    found = collections.defaultdict(list)
    for row in read(name):
        found["_".join(row[column] for column in columns)].append(row[needed])
    return found


os.chdir(sys.argv[1])
write("main/Entity", "entId*:int entType:text", sorted(entities()))
for table, key in (("EntityConsume", "Id"), ("EntityLimit", "id")):
    found = index("main/" + table, ["entId", "level"], "id")
    write(f"main/{table}F", key + "*:text needid:any", [(key, ",".join(rows)) for key, rows in found.items()])
write("main/GuildTechExpProgressF", "Id*:text EntId:int level:int step:int needid:int",
      [(f"{row['step']}_{row['EntId']}_{row['level']}", row["EntId"], row["level"], row["step"], row["Id"])
       for row in read("main/GuildTechExpProgress")])
write("goods/DropPackF", "Id*:text needId:int",
      [(f"{pack}_{n}", row) for pack, rows in index("goods/DropPack", ["entId"], "Id").items() for n, row in enumerate(rows, 1)])
