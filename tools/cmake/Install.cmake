# `cmake --install build --prefix FOLDER`. The app finds its plugins and its content beside the program, so the
# folder may be moved anywhere:
#   lib/brisolas/                 the program, its plugins, content/
#   bin/brisolas                  a link to the program
#   share/applications, icons     the desktop entry
set(APP_FOLDER lib/brisolas)

function(install_app)
  # Most of a program is for debuggers. Stack traces keep their names, and addr2line finds the line of a place
  # like brisolas+0x12ab in the program of the build folder.
  install(CODE "set(CMAKE_INSTALL_DO_STRIP ON)")
  install(TARGETS brisolas BulletPlugin FilmPlugin DESTINATION ${APP_FOLDER})
  set(link ${PROJECT_BINARY_DIR}/installed/brisolas)
  file(CREATE_LINK ../${APP_FOLDER}/brisolas ${link} SYMBOLIC)
  install(FILES ${link} DESTINATION bin)
  install(FILES app/brisolas.desktop DESTINATION share/applications)
  install(FILES shell/art/app_icon.svg DESTINATION share/icons/hicolor/scalable/apps RENAME brisolas.svg)
  # What is installed is the same with sanitizers, and some games alone are no app.
  if(NOT SANITIZER AND NOT GAMES)
    add_timed_test(installed tools/cmake/check_installed ${PROJECT_BINARY_DIR})
  endif()
endfunction()
