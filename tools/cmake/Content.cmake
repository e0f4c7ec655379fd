# Makes what the app loads, below content/ in the build folder (docs/content.md). What belongs to a folder is
# named after the folder's last part, its owner: games/board/tris/art/cross.svg is tris/cross.
#   FOLDER/art/*.svg            pictures/OWNER.txt, OWNER.0.png...
#   FOLDER/sounds.yaml          sounds/OWNER/*.wav
#   FOLDER/music/*.yaml         sounds/NAME.ogg, as the piece names itself
#   FOLDER/films/*.svg          films/NAME.webm
#   games/**/*.yaml             templates.index, which tells where each lies, and catalogue.yaml
#   FOLDER/templates/*.yaml     templates.index
#   shell/**/*.html             pages/
#   FOLDER/**/*.bytes           resources/
#   the typefaces               fonts/
#   app/deployment.yaml, app/BuildNumber.txt
set(CONTENT ${PROJECT_BINARY_DIR}/content)

pkg_check_modules(PICTURES REQUIRED IMPORTED_TARGET librsvg-2.0 libpng stb)
pkg_check_modules(FILMS REQUIRED IMPORTED_TARGET librsvg-2.0 libavformat libavcodec libavutil libswscale)
pkg_check_modules(SOUNDS REQUIRED IMPORTED_TARGET sndfile libebur128 yaml-0.1)

# A tool that makes content, with its tests. It is built plainly, whatever sanitizers the app is built with.
function(add_tool name folder)
  file(GLOB files CONFIGURE_DEPENDS ${PROJECT_SOURCE_DIR}/tools/${folder}/*.cpp)
  set(tests ${files})
  list(FILTER files EXCLUDE REGEX "(Main|Test)\\.cpp$")
  list(FILTER tests INCLUDE REGEX "Test\\.cpp$")
  add_library(${folder} OBJECT ${files})
  target_include_directories(${folder} PUBLIC ${PROJECT_SOURCE_DIR})
  target_compile_options(${folder} PUBLIC -Wall -Wextra)
  target_link_libraries(${folder} PUBLIC ${ARGN})
  add_executable(${name} ${PROJECT_SOURCE_DIR}/tools/${folder}/Main.cpp)
  target_link_libraries(${name} PRIVATE ${folder})
  add_executable(${folder}_test ${tests})
  target_link_libraries(${folder}_test PRIVATE ${folder} GTest::gtest_main)
  add_timed_test(${folder} ${folder}_test)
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

# Removes what was made for owners that are gone, so that nobody goes on using it unaware.
function(forget_others folder ending)
  file(GLOB made RELATIVE ${folder} ${folder}/*)
  foreach(file ${made})
    string(REGEX REPLACE "${ending}$" "" owner ${file})
    if(NOT owner IN_LIST ARGN)
      file(REMOVE_RECURSE ${folder}/${file})
    endif()
  endforeach()
endfunction()

function(add_content)
  files_of_layers(files *.svg *.yaml)
  set(made)

  add_tool(draw_pictures pictures PkgConfig::PICTURES)
  set(drawings ${files})
  list(FILTER drawings INCLUDE REGEX "/art/[^/]*\\.svg$")
  group_by_owner("art/[^/]*" ${drawings})
  foreach(owner ${OWNERS})
    add_custom_command(OUTPUT ${CONTENT}/pictures/${owner}.txt
      COMMAND draw_pictures ${owner} ${CONTENT}/pictures ${FILES_OF_${owner}}
      DEPENDS draw_pictures ${FILES_OF_${owner}} WORKING_DIRECTORY ${PROJECT_SOURCE_DIR}
      COMMENT "Drawing the pictures of ${owner}" VERBATIM)
    list(APPEND made ${CONTENT}/pictures/${owner}.txt)
  endforeach()
  forget_others(${CONTENT}/pictures "\\..*" ${OWNERS})

  add_tool(make_sounds sounds PkgConfig::SOUNDS csound64)
  target_sources(sounds PRIVATE ${PROJECT_SOURCE_DIR}/runtime/base/Node.cpp)
  target_compile_definitions(sounds PUBLIC USE_DOUBLE) # as the synthesiser was built
  set(voices tools/sounds/voices.orc)
  set(recipes ${files})
  list(FILTER recipes INCLUDE REGEX "/sounds\\.yaml$")
  group_by_owner("sounds\\.yaml" ${recipes})
  foreach(owner ${OWNERS})
    add_custom_command(OUTPUT ${CONTENT}/sounds/${owner}.made
      COMMAND make_sounds ${voices} ${CONTENT}/sounds/${owner} ${FILES_OF_${owner}}
      DEPENDS make_sounds ${voices} ${FILES_OF_${owner}} WORKING_DIRECTORY ${PROJECT_SOURCE_DIR}
      COMMENT "Making the sounds of ${owner}" VERBATIM)
    list(APPEND made ${CONTENT}/sounds/${owner}.made)
  endforeach()

  set(pieces ${files})
  list(FILTER pieces INCLUDE REGEX "/music/[^/]*\\.yaml$")
  foreach(piece ${pieces})
    file(STRINGS ${piece} name REGEX "^name:")
    string(REGEX REPLACE "^name: *([^ #]*).*" "\\1" name "${name}")
    set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${piece}) # for its name
    add_custom_command(OUTPUT ${CONTENT}/sounds/${name}.ogg
      COMMAND make_sounds ${voices} ${CONTENT}/sounds/${name}.ogg ${piece}
      DEPENDS make_sounds ${voices} ${piece} WORKING_DIRECTORY ${PROJECT_SOURCE_DIR}
      COMMENT "Playing ${name}" VERBATIM)
    list(APPEND made ${CONTENT}/sounds/${name}.ogg)
    get_filename_component(folder ${name} DIRECTORY)
    list(APPEND OWNERS ${folder})
  endforeach()
  forget_others(${CONTENT}/sounds "\\.made" ${OWNERS})

  add_tool(make_film films PkgConfig::FILMS)
  set(drawings ${files})
  list(FILTER drawings INCLUDE REGEX "/films/[^/]*\\.svg$")
  set(films)
  foreach(drawing ${drawings})
    get_filename_component(name ${drawing} NAME_WE)
    add_custom_command(OUTPUT ${CONTENT}/films/${name}.webm
      COMMAND make_film ${drawing} ${CONTENT}/films/${name}.webm
      DEPENDS make_film ${drawing} WORKING_DIRECTORY ${PROJECT_SOURCE_DIR}
      COMMENT "Filming ${name}" VERBATIM)
    list(APPEND made ${CONTENT}/films/${name}.webm)
    list(APPEND films ${name})
  endforeach()
  forget_others(${CONTENT}/films "\\.webm" ${films})

  # Read in place, so that a running game can load them again.
  set(templates ${files})
  list(FILTER templates INCLUDE REGEX "^games/|/templates/[^/]*$")
  list(FILTER templates EXCLUDE REGEX "\\.svg$|/(sounds|music/[^/]*)\\.yaml$")
  set(index)
  set(installed_index)
  foreach(template ${templates})
    get_filename_component(name ${template} NAME_WE)
    if(DEFINED TEMPLATE_${name})
      message(FATAL_ERROR "Two templates have one name: ${TEMPLATE_${name}} and ${template}")
    endif()
    set(TEMPLATE_${name} ${template})
    string(APPEND index "${name} ${PROJECT_SOURCE_DIR}/${template}\n")
    string(APPEND installed_index "${name} templates/${template}\n")
    cmake_path(GET template PARENT_PATH folder)
    install(FILES ${template} DESTINATION ${APP_FOLDER}/content/templates/${folder})
  endforeach()
  file(CONFIGURE OUTPUT ${CONTENT}/templates.index CONTENT "${index}" @ONLY)
  # An installed app has copies of them, in the same folders: these tell which game's component is meant.
  file(CONFIGURE OUTPUT ${PROJECT_BINARY_DIR}/installed/templates.index CONTENT "${installed_index}" @ONLY)
  install(FILES ${PROJECT_BINARY_DIR}/installed/templates.index DESTINATION ${APP_FOLDER}/content)
  install(DIRECTORY ${CONTENT} DESTINATION ${APP_FOLDER} PATTERN templates.index EXCLUDE PATTERN *.made EXCLUDE)

  list(FILTER templates INCLUDE REGEX "^games/")
  add_custom_command(OUTPUT ${CONTENT}/catalogue.yaml
    COMMAND Python3::Interpreter ${PROJECT_SOURCE_DIR}/tools/gather_catalogue.py ${CONTENT}/catalogue.yaml ${templates}
    DEPENDS ${PROJECT_SOURCE_DIR}/tools/gather_catalogue.py ${templates} WORKING_DIRECTORY ${PROJECT_SOURCE_DIR}
    COMMENT "Gathering the catalogue" VERBATIM)
  list(APPEND made ${CONTENT}/catalogue.yaml)

  # The second one has the signs that the first lacks.
  foreach(typeface quicksand/Quicksand-Bold quicksand/Quicksand-Medium dejavu/DejaVuSans-Bold)
    file(COPY /usr/share/fonts/truetype/${typeface}.ttf DESTINATION ${CONTENT}/fonts)
  endforeach()

  file(GLOB_RECURSE pages CONFIGURE_DEPENDS ${PROJECT_SOURCE_DIR}/shell/*.html)
  foreach(page ${pages})
    get_filename_component(name ${page} NAME)
    configure_file(${page} ${CONTENT}/pages/${name} COPYONLY)
  endforeach()

  files_of_layers(resources *.bytes)
  set(names)
  foreach(resource ${resources})
    get_filename_component(name ${resource} NAME)
    if(name IN_LIST names)
      message(FATAL_ERROR "Two resources have one name: ${name}")
    endif()
    list(APPEND names ${name})
    configure_file(${PROJECT_SOURCE_DIR}/${resource} ${CONTENT}/resources/${name} COPYONLY)
  endforeach()
  forget_others(${CONTENT}/resources "/" ${names})

  foreach(file BuildNumber.txt deployment.yaml)
    configure_file(${PROJECT_SOURCE_DIR}/app/${file} ${CONTENT}/${file} COPYONLY)
  endforeach()

  add_custom_target(content ALL DEPENDS ${made})
  add_timed_test(check_content check_content)
endfunction()
