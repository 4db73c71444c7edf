#pragma once
/// The headers that most files of the game include and that seldom change. The build precompiles them; no file
/// includes this one, and each still includes what it uses.
#include "engine/Engine.h"
#include "engine/interface/Ui.h"
#include "engine/text/Culture.h"
#include "engine/text/DateTime.h"
#include "engine/text/Format.h"
#include "engine/text/Strings.h"
#include "game/common/data/CollectionExtensions.h"
#include "game/common/data/JsonPrefs.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/logging/Log.h"
#include "game/common/prices/Price.h"
#include "game/common/time/TimeStamps.h"
