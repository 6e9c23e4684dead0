# The third-party libraries (scripts/packages.txt installs them). Every folder may include them, and a program links
# only those that it uses. Their headers count as the system's, so our warnings don't apply to them.
find_package(PkgConfig REQUIRED)
pkg_check_modules(libraries REQUIRED IMPORTED_TARGET
    sdl2 egl glesv2 freetype2 bullet libcurl openssl zlib libarchive flatbuffers libenet opencore-amrnb libqrencode libpng libturbojpeg icu-i18n)
find_package(Threads REQUIRED)

# The desktop's keyring. Its headers bring a whole toolkit along, so only the one file that needs them sees them.
pkg_check_modules(secret REQUIRED IMPORTED_TARGET libsecret-1)
list(TRANSFORM secret_INCLUDE_DIRS PREPEND -isystem)
set_source_files_properties(src/engine/device/Keyring.cpp PROPERTIES COMPILE_OPTIONS "${secret_INCLUDE_DIRS}")
link_libraries($<LINK_ONLY:PkgConfig::secret>)

# Navigation meshes. The package has no pkg-config file.
foreach(name Recast Detour DetourCrowd)
    find_library(${name}_LIBRARY ${name} REQUIRED)
    link_libraries(${${name}_LIBRARY})
endforeach()
