# The tables that follow from others are written beside them, where the search paths find them, and never committed.
set(DATA ${CMAKE_SOURCE_DIR}/src/game/config/Data)
set(DERIVED main/Entity main/EntityConsumeF main/EntityLimitF main/GuildTechExpProgressF goods/DropPackF)
list(TRANSFORM DERIVED REPLACE "(.+)" "${DATA}/\\1.tsv")
sources(TABLES ${DATA}/*.tsv)
list(REMOVE_ITEM TABLES ${DERIVED})
set(DERIVE ${CMAKE_SOURCE_DIR}/tools/tables/derive.py)
add_custom_command(OUTPUT ${DERIVED} COMMAND /usr/bin/python3 ${DERIVE} DEPENDS ${DERIVE} tools/tables/tsv.py ${TABLES}
                   WORKING_DIRECTORY ${CMAKE_SOURCE_DIR})
# The names of tables and columns, so that a misspelt one doesn't compile.
set(TABLE_NAMES ${CMAKE_BINARY_DIR}/generated/tables/Names.h)
add_custom_command(OUTPUT ${TABLE_NAMES} COMMAND /usr/bin/python3 tools/tables/names.py ${TABLE_NAMES} DEPENDS tools/tables/names.py ${TABLES} ${DERIVED}
                   WORKING_DIRECTORY ${CMAKE_SOURCE_DIR})
add_custom_target(tables DEPENDS ${DERIVED} ${TABLE_NAMES})
add_dependencies(game tables)
