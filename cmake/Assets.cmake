# The target `assets` fills bin/assets beside the programs: links to the folders that are text already, and what the
# builders in tools/ make of drawings, model recipes and sound recipes. See assets/README.md.
set(ASSETS ${CMAKE_SOURCE_DIR}/assets)
set(BUILT_ASSETS ${CMAKE_BINARY_DIR}/bin/assets)
set(ASSETS_CACHE ${CMAKE_BINARY_DIR}/assets-cache)
file(MAKE_DIRECTORY ${BUILT_ASSETS}/art/models ${BUILT_ASSETS}/art/textures ${BUILT_ASSETS}/sounds
  ${ASSETS_CACHE}/textures)

foreach(path templates scenes tables texts shaders config art/materials art/clips sounds/sounds.json sounds/mixer.json)
  file(CREATE_LINK ${ASSETS}/${path} ${BUILT_ASSETS}/${path} SYMBOLIC)
endforeach()

# The builders run on the building machine and must be quick whatever the rest is built for.
set(builder_sources tools/art/Recipe.cpp tools/art/Save.cpp tools/art/Sprites.cpp tools/art/stb.cpp tools/shipwright/GltfFile.cpp
  tools/shipwright/Mesh.cpp tools/shipwright/Model.cpp tools/shipwright/Portrait.cpp tools/shipwright/Shapes.cpp tools/shipwright/Yard.cpp)
list(TRANSFORM builder_sources PREPEND ${CMAKE_SOURCE_DIR}/)
add_library(asset_builders STATIC ${builder_sources})
# These three do nearly all of the arithmetic; with sanitizers it would take minutes.
foreach(source Mesh Portrait Shapes)
  set_source_files_properties(${CMAKE_SOURCE_DIR}/tools/shipwright/${source}.cpp PROPERTIES COMPILE_OPTIONS -fno-sanitize=all)
endforeach()
target_compile_options(asset_builders PRIVATE -O2)
target_include_directories(asset_builders PUBLIC ${CMAKE_SOURCE_DIR})
target_link_libraries(asset_builders PUBLIC nlohmann_json::nlohmann_json Threads::Threads ${TINYGLTF})
foreach(builder shipwright/shipwright art/spritesmith art/noisesmith art/soundsmith)
  get_filename_component(name ${builder} NAME)
  add_executable(${name} ${CMAKE_SOURCE_DIR}/tools/${builder}.cpp)
  target_link_libraries(${name} PRIVATE asset_builders)
  set_target_properties(${name} PROPERTIES RUNTIME_OUTPUT_DIRECTORY ${CMAKE_BINARY_DIR}/tools)
endforeach()

set(built)

# Models. Recipes in parts/ are taken in by others; those in boats/ also give the pictures of their cards.
file(GLOB_RECURSE recipes CONFIGURE_DEPENDS ${ASSETS}/art/models/*.model)
file(GLOB_RECURSE parts CONFIGURE_DEPENDS ${ASSETS}/art/models/parts/*.model)
list(REMOVE_ITEM recipes ${parts})
set(portraits)
foreach(recipe ${recipes})
  get_filename_component(name ${recipe} NAME_WE)
  set(model ${BUILT_ASSETS}/art/models/${name}.glb)
  set(pictures)
  set(folder)
  file(RELATIVE_PATH place ${ASSETS}/art/models ${recipe})
  if(place MATCHES "^boats/")
    set(folder ${ASSETS_CACHE}/portraits)
    set(pictures ${folder}/${name}.png ${folder}/${name}_full.png)
  endif()
  add_custom_command(OUTPUT ${model} ${pictures} COMMAND shipwright ${recipe} ${model} ${folder}
    DEPENDS shipwright ${recipe} ${parts} COMMENT "Model ${name}" VERBATIM)
  list(APPEND built ${model})
  list(APPEND portraits ${pictures})
endforeach()

# Textures. Those in paint/ also give the pictures by which players choose them.
file(GLOB_RECURSE textures CONFIGURE_DEPENDS ${ASSETS}/art/textures/*.svg ${ASSETS}/art/textures/*.png)
foreach(texture ${textures})
  get_filename_component(name ${texture} NAME_WE)
  set(picture ${BUILT_ASSETS}/art/textures/${name}.png)
  set(command ${CMAKE_COMMAND} -E copy ${texture} ${picture})
  if(texture MATCHES "\\.svg$")
    set(drawing ${ASSETS_CACHE}/textures/${name}.svg)
    set(command noisesmith ${texture} ${drawing} COMMAND rsvg-convert ${drawing} -o ${picture})
  endif()
  set(swatch)
  file(RELATIVE_PATH place ${ASSETS}/art/textures ${texture})
  if(place MATCHES "^paint/")
    set(swatch ${ASSETS_CACHE}/portraits/${name}.png)
    list(APPEND command COMMAND ${CMAKE_COMMAND} -E make_directory ${ASSETS_CACHE}/portraits
      COMMAND rsvg-convert -w 128 -h 128 ${texture} -o ${swatch})
  endif()
  add_custom_command(OUTPUT ${picture} ${swatch} COMMAND ${command} DEPENDS noisesmith ${texture}
    COMMENT "Texture ${name}" VERBATIM)
  list(APPEND built ${picture})
  list(APPEND portraits ${swatch})
endforeach()

# Sprites: one set of atlases for all drawings and portraits.
file(GLOB_RECURSE drawings CONFIGURE_DEPENDS ${ASSETS}/art/sprites/*.svg)
add_custom_command(OUTPUT ${BUILT_ASSETS}/art/atlases/atlases.json
  COMMAND spritesmith ${ASSETS}/art/sprites ${ASSETS}/art/sprites.json ${ASSETS_CACHE}/portraits
    ${BUILT_ASSETS}/art/atlases ${ASSETS_CACHE}/sprites
  DEPENDS spritesmith ${drawings} ${ASSETS}/art/sprites.json ${portraits} COMMENT "Sprite atlases" VERBATIM)
list(APPEND built ${BUILT_ASSETS}/art/atlases/atlases.json)

file(GLOB recipes CONFIGURE_DEPENDS ${ASSETS}/sounds/*.sound)
foreach(recipe ${recipes})
  get_filename_component(name ${recipe} NAME_WE)
  set(sound ${BUILT_ASSETS}/sounds/${name}.wav)
  if(name MATCHES "^(music|ambience)_") # they last a minute, and would weigh ten times as much
    set(sound ${BUILT_ASSETS}/sounds/${name}.ogg)
  endif()
  add_custom_command(OUTPUT ${sound} COMMAND soundsmith ${recipe} ${sound}
    DEPENDS soundsmith ${recipe} COMMENT "Sound ${name}" VERBATIM)
  list(APPEND built ${sound})
endforeach()

add_custom_target(assets ALL DEPENDS ${built})
