"""The tower's floors and the stages of the daily instances, with their enemies and rewards."""
from heroes import MODELS
from npcs import ABOUT, army, team
from opponents import TROOPS, Opponents, Packs, drops_of, picture, share
from tsv import write

FLOORS, STAGES = 150, 40
COPPER, JADE, BOOK, INGOTS = 30010018, 30010046, 30010065, 30020023

# kind of instance: its troops, its source in the where-to-get lists, its main reward, how much of it at stage 1 and how much more each stage
INSTANCES = {1: ("骑弓", "8", 30010005, 20, 3), 2: ("骑谋", "6", 30010004, 10, 2), 3: ("步弓", "9", 30010057, 3, .5), 4: ("步谋", "7", 30010065, 2, .4)}
WEAKENINGS = ["1,2", "1,3", "1,4", "1,5"]


def tower(opponents, packs):
    finds = [item for item in drops_of({"5"}) if item not in (JADE, BOOK)]
    guards = [name for name in ABOUT if picture(name) in MODELS]  # those with a figure of their own stand on the floors
    for floor in range(1, FLOORS + 1):
        level, guard = 8 + (floor - 1) * 92 // (FLOORS - 1), guards[floor % len(guards)]
        first, second, *others = [name for name in share(list(ABOUT), floor, FLOORS, 5) if name != guard][:4]
        few = [first, second, guard, *others][:2 + floor]  # whom the guide leads here has few heroes himself
        enemy = opponents.add(team(20050000 + floor, "", level, few))
        step = floor // 10
        pack = 0 if floor % 10 else packs.add(40806000 + floor, f"真武阁{floor}层奖励", [
            (JADE, 5 * step, 5 * step, 100), (BOOK, step, step, 100), (COPPER, step, step, 100), (INGOTS, 10 * step, 10 * step, 100),
            *((item, step, step, 100) for item in share(finds, step, FLOORS // 10, 2))])
        yield floor, enemy, picture(guard), 70 + 2 * ((floor - 1) // 10), pack


def instances(opponents, packs):
    for kind, (troops, source, reward, first, more) in INSTANCES.items():
        others = [item for item in drops_of({source}) if item != reward]
        for stage in range(1, STAGES + 1):
            level, least = 13 + 2 * stage, first + int(more * (stage - 1))
            enemy = opponents.add(team(20060000 + 100 * kind + stage, "", level, army(level, *(TROOPS[letter] for letter in troops))))
            pack = packs.add(40807000 + 100 * kind + stage, "副本战利品",
                             [(reward, least, least * 3 // 2 + 1, 100), (COPPER, 1, 1, 100)] + [(item, 1, 2, 30) for item in others])
            yield 10000 * kind + stage, kind, enemy, WEAKENINGS[(stage - 1) % 4], pack, 1


def main():
    opponents, packs = Opponents(20050000, 20069999), Packs(40806000, 40807999)
    write("main/Tower", "Id*:int npcId:int model:text userExp:int dropPackEntId:int", tower(opponents, packs))
    write("battle/ActRisk", "id*:int actTypeRiskId:int npcId:int weakenIds:text dropPackId:int usrLv:int", instances(opponents, packs))
    opponents.write()
    packs.write()


if __name__ == "__main__":
    main()
