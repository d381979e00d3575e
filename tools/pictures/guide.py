#!/usr/bin/env python3
"""Draws the rulers who appear to a new player. Run from the repo's root."""
import people
from sheets import pack

if __name__ == "__main__":
    pack("createRole_1", {"NPC_%s.png" % country: people.card(people.HEROES[name], 220, 240)
                          for country, name in (("wei", "caocao"), ("shu", "liubei"), ("wu", "sunce"))}, ())
