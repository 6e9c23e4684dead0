# What "cmake --install build/release --prefix DIR" puts into DIR: the client with all that it needs at run time. The
# folder can be moved; with /usr/local or ~/.local as DIR, the game also appears in the desktop's menu.
include(GNUInstallDirs)
set(home ${CMAKE_INSTALL_LIBDIR}/client)
set(data /usr/share)

# What every desktop has must be the machine's own: the C and C++ libraries, drivers, and what talks to the display, the
# sound server and the keyring.
set(of_the_system
    "ld-linux" "lib(c|m|dl|rt|pthread|resolv|stdc\\+\\+|gcc_s)[.]" "lib(EGL|GL|drm|gbm|glapi)" "lib(X|x|wayland|decor)"
    "lib(asound|pulse|dbus|systemd|udev)" "lib(glib|gio|gobject|gmodule|secret)-")
list(TRANSFORM of_the_system PREPEND "/")

set_target_properties(client PROPERTIES INSTALL_RPATH "$ORIGIN")
get_property(layers GLOBAL PROPERTY LAYERS)
if(BUILD_SHARED_LIBS)
    set_target_properties(${layers} PROPERTIES INSTALL_RPATH "$ORIGIN")
    install(TARGETS ${layers} LIBRARY DESTINATION ${home})
endif()
install(TARGETS client RUNTIME_DEPENDENCY_SET libraries RUNTIME DESTINATION ${home})
install(RUNTIME_DEPENDENCY_SET libraries
    POST_EXCLUDE_REGEXES ${of_the_system} ${PROJECT_BINARY_DIR}
    DESTINATION ${home})

install(DIRECTORY assets DESTINATION ${home})
install(FILES
    ${data}/fonts/truetype/wqy/wqy-microhei.ttc
    ${data}/fonts/truetype/tlwg/Waree.ttf
    ${data}/fonts-materialdesignicons-webfont/fonts/materialdesignicons-webfont.ttf
    ${data}/fonts-materialdesignicons-webfont/css/materialdesignicons.css
    DESTINATION ${home}/fonts)
install(FILES NOTICES.md DESTINATION ${home})

# The program looks for its assets where the file itself lies, so a link may start it.
install(CODE "
    set(bin \"\$ENV{DESTDIR}\${CMAKE_INSTALL_PREFIX}/${CMAKE_INSTALL_BINDIR}\")
    file(MAKE_DIRECTORY \"\${bin}\")
    file(CREATE_LINK ../${home}/client \"\${bin}/client\" SYMBOLIC)")
install(FILES cmake/install/client.desktop DESTINATION ${CMAKE_INSTALL_DATADIR}/applications)
install(FILES cmake/install/client.svg DESTINATION ${CMAKE_INSTALL_DATADIR}/icons/hicolor/scalable/apps)
