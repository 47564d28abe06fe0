// What nearly every source file of this folder includes, compiled once for a whole build.
#pragma once

#include "base/Container.h"
#include "base/List.h"
#include "base/Log.h"
#include "base/Map.h"
#include "engine/core/App.h"
#include "engine/core/Behaviour.h"
#include "engine/core/Frame.h"
#include "engine/core/Scenes.h"
#include "engine/core/Time.h"

#include <algorithm>
#include <filesystem>
#include <nlohmann/json.hpp>
