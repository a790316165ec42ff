/*
 * Places a text, moves it by a fixed offset with a tween and passes the caller's callback on to be
 * called at the end.
 */
#include "drama/talk/DramaWindowMessagePopUp.hpp"

#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(DramaWindowMessagePopUp)

void DramaWindowMessagePopUp::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_textTMP));
    fields.BindOptional(NAMED(_popUpMove, _popUpTime));
}

void DramaWindowMessagePopUp::Initialize(Vector3 position, const std::string& text, const Callback<void()>& onComplete)
{
    GetTransform()->SetLocalPosition(position);
    UIUtil::SetText(_textTMP, Text(text));
    PopUp(onComplete);
}

void DramaWindowMessagePopUp::PopUp(const Callback<void()>& onComplete)
{
    Transform* const place = GetTransform();
    // The goal is reckoned from where the text stands now, so Initialize sets the position first.
    // With the defaults, a height of 100 becomes 150 after 2 seconds.
    Tween::Go(place->LocalPosition(), place->LocalPosition() + _popUpMove, _popUpTime,
        {this, [place](Vector3 position) { place->SetLocalPosition(position); }}, {.OnComplete = onComplete});
}

} // namespace App
