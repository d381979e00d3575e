#!/usr/bin/env python3
"""Writes the tile maps of the gold mine and the small maps on its head-up display from the table OrePoint, which says what lies on
each point. Run from the repo's root, after war.py."""
from pathlib import Path

import tsv

BORDER = 8  # tiles around the points, wild land
MINE, COLLECT, BUFF, GROUND, WALL, GRANARY, TOWER, YARD = range(1, 9)
# What code puts on the map has fixed ids (GoldConstants.h).
PICTURES = {1: 'camp_1', 2: 'camp_2', 5: 'base', 12: 'frame_conflict', 13: 'frame_enemy', 14: 'frame_empty', 15: 'frame_friend', 30: 'army_enemy',
            35: 'army_friend', 40: 'altar', 41: 'collect', 42: 'yard', 43: 'barn', 44: 'wall_x', 45: 'wall_y', 46: 'tower', 47: 'cart'}
PICTURES |= {50 + level: f'mine_{level}' for level in range(1, 6)}
PICTURES |= {60 + 10 * side + kind: f'land_{side}_{kind}' for side in (1, 2, 3) for kind in range(5)}  # the last two are wild
IDS = {name: number for number, name in PICTURES.items()}
LAYERS = 'bkg', 'frame', 'click', 'building', 'enemy'
MAP = 190, 95  # of the head-up display


def land(side, x, y):
    return IDS[f'land_{side}_{(x * 7 + y * 11 + x * y) % 3}']


def wild(side, x, y):
    return IDS[f'land_{side}_{3 + (x * 5 + y * 3 + x * y) % 2}']


def side_of(large, x, y, size):
    return 2 if not large or abs(x + y - size - 1) <= 2 else 1 if x + y <= size else 3


def write(letter, digit):
    points = {(int(row['x']), int(row['y'])): row for row in tsv.read('main/OrePoint') if int(row['oreAreaType']) == digit}
    size = max(x for x, _ in points)
    levels = {row['goldId']: int(row['level']) for row in tsv.read('main/GoldMine')}
    whole = size + 2 * BORDER
    layers = {name: [[0] * whole for _ in range(whole)] for name in LAYERS}
    first = {}  # of each mine: its tiles in order
    for column in range(whole):
        for line in range(whole):
            x, y = column + 1 - BORDER, whole - line - BORDER

            def put(layer, name):
                layers[layer][line][column] = IDS[name]
            layers['bkg'][line][column] = (land if (x, y) in points else wild)(side_of(digit == 1, x, y, size), x, y)
            kind = int(points[x, y]['pointType']) if (x, y) in points else GROUND
            if kind == MINE:
                first.setdefault(points[x, y]['resId'], []).append((x, y))
            elif kind == COLLECT:
                put('click', 'collect')
                put('frame', 'frame_empty')
            elif kind == BUFF:
                put('building', 'altar')
            elif kind in (WALL, GRANARY, TOWER, YARD):
                put('bkg', 'yard')
                beside = [points.get(at) for at in ((x - 1, y), (x + 1, y))]
                along = all(at and int(at['pointType']) in (WALL, TOWER) for at in beside)
                if kind != YARD:
                    put('building', {GRANARY: 'barn', TOWER: 'tower'}.get(kind, 'wall_x' if along else 'wall_y'))
    for mine, tiles in first.items():  # one picture lies over all its tiles, beginning at the leftmost
        left = min(tiles)
        layers['building'][whole - left[1] - BORDER][left[0] - 1 + BORDER] = IDS[f'mine_{levels[mine]}']
        if len(tiles) > 1:
            layers['building'][whole - left[1] - BORDER][left[0] + BORDER] = IDS['cart']
    used = {number for rows in layers.values() for row in rows for number in row} | {number for number in PICTURES if number < 40}
    lines = [f'size {whole} {whole}', 'tile 240 120', *(f'picture {number} gold_{PICTURES[number]}.png' for number in sorted(used - {0}))]
    for name, rows in layers.items():
        lines += [f'layer {name}', *(' '.join(map(str, row)) for row in rows)]
    folder = Path('res/tileMaps')
    folder.mkdir(exist_ok=True)
    (folder / f'gold_map_{letter}.tiles').write_text('\n'.join(lines) + '\n', encoding='utf-8')

    # The overview: the land, and over it the points, coloured by who holds them
    w = 30 if digit == 1 else 42
    cells = [[points[x, size - line] for x in range(1, size + 1)] for line in range(size)]
    small = [f'size {size} {size}', f'tile {w} {w // 2}', f'picture 1 gold_point_{letter}.png', f'picture 2 gold_dug_{letter}.png',
             *(f'picture {10 + side} gold_plain_{side}_{letter}.png' for side in (1, 2, 3)),
             'layer land', *(' '.join(str(10 + int(cell['pointStandPoint'])) for cell in row) for row in cells),
             'layer player', *(' '.join('2' if int(cell['pointType']) == MINE else '1' for cell in row) for row in cells)]
    (folder / f'gold_miniMap_{letter}.tiles').write_text('\n'.join(small) + '\n', encoding='utf-8')

    part = ['# The small map of a mining area: who collects where, and what the player looks at',
            f'button w={MAP[0]} h={MAP[1]} pic=gold_small_{letter}.png']
    for mine, tiles in sorted(first.items()):
        u, v = (sum(at) / len(tiles) for at in zip(*tiles))
        part.append('  image gold_%s at=%.1f%%,%.1f%% w=12 h=12 pic=G_mapMark_blue.png'
                    % (mine, 50 * (u + v - 1) / size, 50 + 50 * (v - u) / size))
    part.append('  image ME at=50%,50% w=22 h=22 pic=gold_here.png')
    Path(f'src/game/config/parts/goldMap_{letter}.layout').write_text('\n'.join(part) + '\n', encoding='utf-8')


write('L', 1)
write('S', 2)
