#include "ui/QelUIExpandText.hpp"

namespace App
{

HOVRA_COMPONENT(QelUIExpandText)

Vector2 QelUIExpandText::WantedSize() const
{
    return _fixedWidth ? Vector2{_text->GetRect()->Size.X, _text->PreferredSize().Y} : _text->SizeInOneLine();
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
