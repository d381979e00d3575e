#!/usr/bin/env python3
"""Writes the tables that follow wholly from others: the entity table and the index tables. Run by the build."""
from collections import defaultdict
import tsv


def ids(table):
    return {row["entId"] for row in tsv.read(table)}


def entities():
    special = [("EQUIP", ids("goods/Equip")), ("GEM", ids("goods/Gem")), ("ARMPIECE", ids("main/armpiece")),
               ("ITEM_BUFF", ids("main/EntityEffect"))]
    for item in tsv.read("goods/Item"):
        kind = next((kind for kind, members in special if item["entId"] in members), "DROPPACK" if item["type"] == "8" else "ITEM")
        yield item["entId"], kind
    for kind in tsv.read("Type"):
        if kind["lujing"] != "goods/Item" and kind["Id"] != "GUILD_TECH":
            for row in tsv.read(kind["lujing"]):
                yield next(iter(row.values())), "GUILD_TECH" if kind["Id"] == "TECH" and row["target"] == "1" else kind["Id"]


def index(table, columns, needed):
    """The rows' keys, gathered under the joined values of some columns."""
    found = defaultdict(list)
    for row in tsv.read(table):
        found["_".join(row[column] for column in columns)].append(row[needed])
    return found.items()


tsv.write("main/Entity", "entId*:int entType:text", sorted(entities()))
for table, key in (("main/EntityConsume", "Id"), ("main/EntityLimit", "id")):
    tsv.write(table + "F", key + "*:text needid:any", ((key, ",".join(ids)) for key, ids in index(table, ["entId", "level"], "id")))
tsv.write("main/GuildTechExpProgressF", "Id*:text EntId:int level:int step:int needid:int",
          ((f"{row['step']}_{row['EntId']}_{row['level']}", row["EntId"], row["level"], row["step"], row["Id"])
           for row in tsv.read("main/GuildTechExpProgress")))
tsv.write("goods/DropPackF", "Id*:text needId:int",
          ((f"{pack}_{n}", drop) for pack, drops in index("goods/DropPack", ["entId"], "Id") for n, drop in enumerate(drops, 1)))
