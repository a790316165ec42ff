#include "ui/QelUIExpandText.hpp"

namespace App
{

HOVRA_COMPONENT(QelUIExpandText)

Vector2 QelUIExpandText::WantedSize() const
{
    const Vector2 text = _text->PreferredSize();
    return {_fixedWidth ? _text->GetRect()->Size.X : text.X, text.Y};
}

void QelUIExpandText::AfterFrame()
{
    if (_text && WantedSize() != _text->GetRect()->Size)
        ChangeRectTransform();
}

void QelUIExpandText::ChangeRectTransform()
{
    if (!_text)
        return;
    RectTransform& own = *_text->GetRect();
    own.Size = WantedSize();
    for (SceneObject* object : _changeRectTfList)
    {
        if (!object)
            continue;
        RectTransform& rect = *object->GetRect();
        rect.Pivot = own.Pivot;
        if (!_text->GetSceneObject()->IsBelow(object))
            rect.SetPosition(own.Position());
        rect.Size = own.Size;
    }
}

} // namespace App
