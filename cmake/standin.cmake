# The small server that the client runs and is tested against: a library for the tests, a program for everybody else.
sources(STANDIN standin/*.cpp)
list(REMOVE_ITEM STANDIN ${CMAKE_SOURCE_DIR}/standin/main.cpp)
add_library(standin_server STATIC ${STANDIN})
target_include_directories(standin_server PUBLIC .)
target_link_libraries(standin_server PUBLIC ${GAME})
target_precompile_headers(standin_server REUSE_FROM engine)
# Whole, since nothing but their own start calls the areas.
set(WHOLE_STANDIN $<LINK_LIBRARY:WHOLE_ARCHIVE,standin_server>)
add_executable(standin standin/main.cpp)
target_link_libraries(standin ${WHOLE_STANDIN})
list(PREPEND TEST_LIBS ${WHOLE_STANDIN})
