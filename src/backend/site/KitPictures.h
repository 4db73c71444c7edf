#pragma once
#include "backend/site/Site.h"

namespace backend {

/// A PNG of a folder in `assets/server`. The name may have only small letters, digits and "_", so it cannot lead out.
engine::HttpResponse ServedPicture(std::string_view folder, const std::string& name);
/// Serves the files of `assets/server/kits` below "/public/kits/".
void AddKitPictures(Pages& pages);

}  // namespace backend
