# Makes what the app loads, below content/ in the build folder. What belongs to a folder is named after the
# folder's last part, its owner, and a name is a path there, so that nothing needs a list (docs/content.md):
#   FOLDER/art/*.svg   pictures/OWNER.txt, OWNER.0.png...
set(CONTENT ${PROJECT_BINARY_DIR}/content)

pkg_check_modules(PICTURES REQUIRED IMPORTED_TARGET librsvg-2.0 libpng stb)

# The tools that make content are built plainly, whatever checkers the app is built with.
function(add_tool name folder)
  file(GLOB files CONFIGURE_DEPENDS ${PROJECT_SOURCE_DIR}/tools/${folder}/*.cpp)
  add_executable(${name} ${files})
  target_include_directories(${name} PRIVATE ${PROJECT_SOURCE_DIR})
  target_compile_options(${name} PRIVATE -Wall -Wextra)
  target_link_libraries(${name} PRIVATE ${ARGN})
endfunction()

# Sorts files into groups by the folder that owns them: sets OWNERS, and FILES_OF_${owner} for each.
macro(group_by_owner below)
  set(OWNERS)
  foreach(file ${ARGN})
    string(REGEX REPLACE "/${below}$" "" folder ${file})
    get_filename_component(owner ${folder} NAME)
    if(DEFINED FOLDER_OF_${owner} AND NOT FOLDER_OF_${owner} STREQUAL folder)
      message(FATAL_ERROR "${folder} and ${FOLDER_OF_${owner}} have content under one name: ${owner}")
    endif()
    set(FOLDER_OF_${owner} ${folder})
    if(NOT owner IN_LIST OWNERS)
      list(APPEND OWNERS ${owner})
      set(FILES_OF_${owner})
    endif()
    list(APPEND FILES_OF_${owner} ${file})
  endforeach()
endmacro()

function(add_content)
  set(patterns)
  foreach(folder runtime shared framework frames util popups shell games)
    list(APPEND patterns ${PROJECT_SOURCE_DIR}/${folder}/*.svg ${PROJECT_SOURCE_DIR}/${folder}/*.yaml)
  endforeach()
  file(GLOB_RECURSE files CONFIGURE_DEPENDS ${patterns})
  set(made)

  add_tool(draw_pictures pictures PkgConfig::PICTURES)
  set(drawings ${files})
  list(FILTER drawings INCLUDE REGEX "/art/[^/]*\\.svg$")
  group_by_owner("art/[^/]*" ${drawings})
  foreach(owner ${OWNERS})
    add_custom_command(OUTPUT ${CONTENT}/pictures/${owner}.txt
      COMMAND draw_pictures ${owner} ${CONTENT}/pictures ${FILES_OF_${owner}}
      DEPENDS draw_pictures ${FILES_OF_${owner}} COMMENT "Drawing the pictures of ${owner}" VERBATIM)
    list(APPEND made ${CONTENT}/pictures/${owner}.txt)
  endforeach()

  add_custom_target(content ALL DEPENDS ${made})
endfunction()
