#include "game/features/hangar/playermenus/MenuBehaviour.h"
#include "game/ui/menus/ContextMenu.h"

/// The view of a recorded video's menu.
class VideoRecordContextMenu : public Rozar::ContextMenu {};
COMPONENT(VideoRecordContextMenu);

/// The menu of a recorded video. It opens and closes like every menu.
class VideoRecordMenuBehaviour : public MenuBehaviour {};
COMPONENT(VideoRecordMenuBehaviour);
