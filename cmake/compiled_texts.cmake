# The tables of content/tables are part of the program: start-up reads no file for them.
file(GLOB_RECURSE TABLES CONFIGURE_DEPENDS content/tables/*.tsv)
file(GLOB_RECURSE TABLE_NAMES RELATIVE ${CMAKE_SOURCE_DIR}/content/tables content/tables/*.tsv)
list(JOIN TABLE_NAMES "," TABLE_NAMES)  # in the command: without a file that is gone, it is another one
set(COMPILED_TEXTS ${CMAKE_BINARY_DIR}/compiled_texts.cpp)
add_custom_command(
    OUTPUT ${COMPILED_TEXTS}
    COMMAND ${CMAKE_COMMAND} -DROOT=${CMAKE_SOURCE_DIR}/content/tables -DOUT=${COMPILED_TEXTS} "-DFILES=${TABLE_NAMES}"
            -P ${CMAKE_SOURCE_DIR}/cmake/write_compiled_texts.cmake
    DEPENDS ${TABLES} ${CMAKE_SOURCE_DIR}/cmake/write_compiled_texts.cmake
    COMMENT "Compiling in the tables")
