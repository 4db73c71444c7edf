#pragma once

namespace ui {

/// An editing command for the text field that has the focus.
enum class EditKey { Left, Right, Home, End, Backspace, Delete, SelectAll };

}  // namespace ui
