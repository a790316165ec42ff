/*
 * Sizes and marks a check button and forwards its taps to the OnTap callback, leaving the mark to
 * whoever answers.
 */
#include "kit/buttons/CommonCheckButton.hpp"

#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(CommonCheckButton)

void CommonCheckButton::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_button, _text, _checkMark));
    fields.BindOptional(NAMED(_normalSize, _longSize));
}

void CommonCheckButton::WhenCreated()
{
    UIUtil::AddListener(_button, {this, [this] { OnTap(this); }});
}

void CommonCheckButton::Initialize(const Text& text, int64_t id, bool isCheck, Size size)
{
    _id = id;
    SetCheckMark(isCheck);
    const float width = size == Size::Long ? _longSize : _normalSize;
    // The button grows by as much as the label does, so the label's old width must be read before
    // the next line changes it. A button of 200 with a label of 150 becomes 350 for Long, and a
    // second call keeps it at 350.
    GetRect()->SetWidth(GetRect()->GetRect().Width + width - _text->GetRect()->GetRect().Width);
    _text->GetRect()->SetWidth(width);
    if (!text.empty())
        UIUtil::SetText(_text, text);
}

void CommonCheckButton::SetCheckMark(bool onOff) { UIUtil::SetDisplay(_checkMark, onOff); }
void CommonCheckButton::SetButtonInteractable(bool onOff) { UIUtil::SetButtonInteractable(_button, onOff); }

} // namespace App
