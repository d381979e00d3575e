# The messages of src/game/protocol: a descriptor file a .proto, and the number table, beside them.
file(GLOB PROTOS CONFIGURE_DEPENDS src/game/protocol/*.proto)
set(PROTOCOL_DIR ${CMAKE_SOURCE_DIR}/src/game/protocol)
foreach(PROTO ${PROTOS})
  get_filename_component(NAME ${PROTO} NAME_WE)
  set(DESCRIPTOR ${PROTOCOL_DIR}/${NAME}.pb)
  add_custom_command(OUTPUT ${DESCRIPTOR} DEPENDS ${PROTOS}
    COMMAND protobuf::protoc -I${PROTOCOL_DIR} --descriptor_set_out=${DESCRIPTOR} ${PROTO})
  list(APPEND PROTOCOL_FILES ${DESCRIPTOR})
endforeach()
add_custom_command(OUTPUT ${PROTOCOL_DIR}/protodefine.csv DEPENDS ${PROTOS} cmake/protodefine.cmake
  COMMAND ${CMAKE_COMMAND} -DOUT=${PROTOCOL_DIR}/protodefine.csv "-DPROTOS=${PROTOS}" -P ${CMAKE_SOURCE_DIR}/cmake/protodefine.cmake VERBATIM)
add_custom_target(protocol ALL DEPENDS ${PROTOCOL_FILES} ${PROTOCOL_DIR}/protodefine.csv)
add_dependencies(game protocol)
