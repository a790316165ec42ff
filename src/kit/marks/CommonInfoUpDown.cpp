/*
 * Shows by how much a number rose or fell, for the length of one clip. SetUp only stores the
 * direction and fills the labels of that side; PlayAnimation shows it, and does nothing before the
 * first SetUp.
 */
#include "kit/marks/CommonInfoUpDown.hpp"

#include "core/util/StringExtensions.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(CommonInfoUpDown)

void CommonInfoUpDown::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_upRoot, _downRoot, _upNumText, _downNumText, _upAnimation, _downAnimation));
    fields.BindOptional(NAMED(_upNumEffectText, _downNumEffectText));
}

void CommonInfoUpDown::WhenCreated()
{
    UIUtil::SetDisplay(_upRoot, false);
    UIUtil::SetDisplay(_downRoot, false);
}

void CommonInfoUpDown::SetUp(bool isUp, int64_t value)
{
    _isSetUp = true;
    _isUp = isUp;
    // A fall gets no sign here, so its minus has to come with the value.
    const Text text = (isUp ? "+" : "") + StringExtensions::WithComma(value);
    UIUtil::SetText(isUp ? _upNumText : _downNumText, text);
    UIUtil::SetText(isUp ? _upNumEffectText : _downNumEffectText, text);
}

Routine CommonInfoUpDown::PlayAnimation()
{
    if (!_isSetUp)
        co_return;
    UIUtil::SetDisplay(_upRoot, _isUp);
    UIUtil::SetDisplay(_downRoot, !_isUp);
    const Handle<SceneObject> root = _isUp ? _upRoot : _downRoot;
    // The root was switched on just above, so if it still isn't displayed, something above it is
    // hidden and the clip isn't waited for.
    if (!UIUtil::IsDisplayHierarchy(root))
        co_return;
    co_yield UIUtil::WaitForPlayAnimation(_isUp ? _upAnimation : _downAnimation, "Default");
    UIUtil::SetDisplay(root, false);
}

} // namespace App
