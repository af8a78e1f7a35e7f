# CMake's own precompiled headers live in the build folder, which makes ccache miss between checkouts. This one is built
# under the user's cache folder, keyed by compiler, flags and text, so every checkout shares it.
#
# precompiled_header(TARGET FLAGS...) makes an interface target that carries FLAGS and the header built with them.
function(precompiled_header target)
  set(source "${PROJECT_SOURCE_DIR}/src/precompiled.h")
  set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS "${source}")
  string(TOUPPER "${CMAKE_BUILD_TYPE}" type)
  separate_arguments(flags UNIX_COMMAND "${CMAKE_CXX_FLAGS} ${CMAKE_CXX_FLAGS_${type}}")
  list(APPEND flags -std=c++20 ${CURAVALE_FLAGS} ${ARGN})

  # The key covers the text of every header included, so an upgraded library gets a new one.
  execute_process(COMMAND "${CMAKE_CXX_COMPILER}" ${flags} -E -P -x c++-header "${source}" OUTPUT_VARIABLE text
                  COMMAND_ERROR_IS_FATAL ANY)
  # Clang refuses a header that another build of the same version made.
  execute_process(COMMAND "${CMAKE_CXX_COMPILER}" --version OUTPUT_VARIABLE compiler COMMAND_ERROR_IS_FATAL ANY)
  string(SHA1 key "${compiler} ${flags} ${text}")
  # Configure again after any package was installed or upgraded. The packages' own files keep their makers' dates.
  if(EXISTS /var/lib/dpkg/status)
    set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS /var/lib/dpkg/status)
  endif()

  if(DEFINED ENV{XDG_CACHE_HOME})
    set(folder "$ENV{XDG_CACHE_HOME}/curavale/pch/${key}")
  elseif(DEFINED ENV{HOME})
    set(folder "$ENV{HOME}/.cache/curavale/pch/${key}")
  else()
    set(folder "${PROJECT_BINARY_DIR}/pch/${key}")
  endif()
  file(MAKE_DIRECTORY "${folder}")
  file(LOCK "${folder}" DIRECTORY GUARD FUNCTION)
  if(NOT EXISTS "${folder}/precompiled.pch")
    file(COPY_FILE "${source}" "${folder}/precompiled.h")
    execute_process(
      COMMAND "${CMAKE_CXX_COMPILER}" ${flags} -fpch-instantiate-templates -Xclang -fno-pch-timestamp -x c++-header
              "${folder}/precompiled.h" -o "${folder}/precompiled.pch" COMMAND_ERROR_IS_FATAL ANY)
  endif()
  # Configure again if the cache folder was cleaned.
  set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS "${folder}/precompiled.pch")

  add_library(${target} INTERFACE)
  target_compile_options(${target} INTERFACE ${CURAVALE_FLAGS} ${ARGN} "SHELL:-include-pch '${folder}/precompiled.pch'"
                                             "SHELL:-Xclang -fno-pch-timestamp")
  target_include_directories(${target} INTERFACE "${PROJECT_SOURCE_DIR}/src")
endfunction()
