/*
 * Has the layout done again whenever a widget is switched on or off; without an object, or a
 * rectangle on it, Invalidate() does nothing, whereas GetRect() adds the rectangle.
 */
#include "engine/ui/widget.h"

#include "engine/ui/layout.h"

namespace engine {

Ref<RectTransform> Widget::GetRect() const { return object->GetOrAddComponent<RectTransform>(); }

void Widget::Invalidate() const {
  if (RectTransform* rect = object ? RectTransform::Of(*object) : nullptr) rect->Invalidate();
}

void Widget::OnEnable() { Invalidate(); }

void Widget::OnDisable() { Invalidate(); }

void Layout::Describe(Fields& fields) {
  Widget::Describe(fields);
  FIELDS(fields, direction, gap, padding, align, valign, columns, rows, cell);
}

}  // namespace engine
