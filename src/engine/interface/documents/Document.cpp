#include "engine/interface/documents/Document.h"

COMPONENT(ui::Document, _source);

namespace ui {

void Document::OnEnabled() {
    if (_root) _root->DestroyNow();
    _root = &_source.CopyTo(Owner());
}

}  // namespace ui
