#!/usr/bin/env python3
"""Draws the rulers who appear to a new player, and the names of cities that he may lose. Run from the repo's root."""
import people
from sheets import pack

if __name__ == "__main__":
    pack("createRole_1", {"NPC_%s.png" % country: people.card(people.HEROES[name], 220, 240)
                          for country, name in (("wei", "caocao"), ("shu", "liubei"), ("wu", "sunce"))},
         ["tile tishi_%s.png 150 56 tile #8f2a1d %s" % city
          for city in (("jianye", "建邺"), ("fancheng", "樊城"), ("chansha", "长沙"), ("pingyuan", "平原"), ("guandu", "官渡"))])
