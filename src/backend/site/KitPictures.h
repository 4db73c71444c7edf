#pragma once
#include "backend/site/Site.h"

namespace backend {

/// Serves the files of `assets/server/kits` below "/public/kits/".
void AddKitPictures(Pages& pages);

}  // namespace backend
