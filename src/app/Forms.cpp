#include "app/Forms.h"

#include "config/TextStrings.h"

namespace kelvara {

EditBox* putInput(Elements& elements, int id, const InputLook& look, int touchPriority) {
  EditBox* box = EditBox::create(look.size, NineSlice::create(look.file));
  box->setFont(TextStrings::getFontName(), look.textSize);
  box->setFontColour(look.colour);
  box->setMaxLength(look.length);
  box->setReturnKey(EditBox::ReturnKey::Done);
  box->setTouchPriority(touchPriority);
  elements.put(id, box);
  return box;
}

}  // namespace kelvara
