#pragma once

#include "backend/site/Site.h"

namespace backend {
/// The support page, the page that stands in for the rest of the player's web profile, and the pictures of the news.
void AddProfilePages(Pages& pages);
}  // namespace backend
