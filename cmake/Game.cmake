# The game itself: its features use each other, so they are one library. It is linked whole, because components
# register themselves.
set(features config ui app net localbackend match physics stage screens economy career customization events social
  promotions progression analytics services gallery)
set(sources)
foreach(feature ${features})
  file(GLOB_RECURSE found CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/${feature}/*.cpp)
  list(APPEND sources ${found})
endforeach()
list(REMOVE_ITEM sources ${CMAKE_SOURCE_DIR}/app/main.cpp)
quib_batches(sources)
add_library(game STATIC ${sources})
target_link_libraries(game PUBLIC quib_options core protocol engine)
add_dependencies(game configuration)  # every program reads it when it starts

add_executable(quibbleton app/main.cpp)
target_link_libraries(quibbleton PRIVATE quib_options)
quib_link_whole(quibbleton game core protocol engine)
add_dependencies(quibbleton pictures sounds)

# cmake --install build/release --prefix DIR: DIR/bin/quibbleton runs without the source tree and the build.
install(TARGETS quibbleton)
install(DIRECTORY content/ DESTINATION share/quibbleton/content
  FILES_MATCHING PATTERN *.xml PATTERN *.glsl PATTERN *.conf
  REGEX "content/(configuration|pictures|sounds|figures|motion)$" EXCLUDE)
install(DIRECTORY ${CMAKE_BINARY_DIR}/content/ DESTINATION share/quibbleton/made
  REGEX "/(CMakeFiles|drawings|painted|done|[^/]*\\.cmake)$" EXCLUDE)
install(DIRECTORY ${NOTO_FONTS}/ DESTINATION share/quibbleton/fonts FILES_MATCHING
  REGEX "/Noto(Sans|SansArabicUI|SansSymbols2?|KufiArabic)-(Regular|Bold|Italic|BoldItalic)\\.ttf$")
