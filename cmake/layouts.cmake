# A header of typed fields for each layout: "layouts/ui/Login/loginLayer.h". Only those whose text changes are written anew.
set(CONFIG ${CMAKE_SOURCE_DIR}/src/game/config)
set(LAYOUT_HEADERS ${CMAKE_BINARY_DIR}/generated/layouts)
add_executable(layout_structs tools/layouts/Structs.cpp src/engine/layout/LayoutFile.cpp)
target_include_directories(layout_structs PRIVATE src)
file(GLOB_RECURSE LAYOUTS RELATIVE ${CONFIG} CONFIGURE_DEPENDS ${CONFIG}/*.layout)
list(TRANSFORM LAYOUTS REPLACE "(.+)\\.layout$" "${LAYOUT_HEADERS}/\\1.h" OUTPUT_VARIABLE HEADERS)
list(TRANSFORM LAYOUTS PREPEND ${CONFIG}/)
# They are read by a step of its own first: an error would hardly be found below the names of all that the next one writes.
add_custom_command(OUTPUT ${LAYOUT_HEADERS}/read DEPENDS layout_structs ${LAYOUTS}
  COMMAND layout_structs ${CONFIG} COMMAND ${CMAKE_COMMAND} -E touch ${LAYOUT_HEADERS}/read)
add_custom_command(OUTPUT ${LAYOUT_HEADERS}/stamp BYPRODUCTS ${HEADERS} DEPENDS layout_structs ${LAYOUT_HEADERS}/read
  COMMAND layout_structs ${CONFIG} ${LAYOUT_HEADERS} COMMAND ${CMAKE_COMMAND} -E touch ${LAYOUT_HEADERS}/stamp)
add_custom_target(layouts DEPENDS ${LAYOUT_HEADERS}/stamp)
add_dependencies(game layouts)
