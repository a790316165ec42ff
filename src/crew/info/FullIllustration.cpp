/*
 * Runs a full-screen view as one routine: Show sets it up, then waits frame by frame until
 * OnTapBack raises _isLeaving, and only then sends a changed illustration. Meanwhile the buttons,
 * taps and pinches work through their handlers. They share _selectStyleImageId, which is the
 * choice, while _style keeps the illustration that the view was opened with. Outside recollection
 * Show doesn't set the choice itself, so Select has to come first.
 */
#include "crew/info/FullIllustration.hpp"

#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "data/rules/style/StarsOfFate.hpp"
#include "data/user/Clone.hpp"
#include "dialogs/DialogManager.hpp"
#include "engine/ComponentClass.hpp"
#include "engine/Pointer.hpp"
#include "hub/home/HomeState.hpp"
#include "net/api/ResCode.hpp"
#include "records/master/player_style.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(FullIllustration)

void FullIllustration::WhenCreated()
{
    UIUtil::AddListener(_backButton, {this, [this] { OnTapBack(); }});
    UIUtil::AddListener(_voiceButton, {this, [this] { _art->PlayVoice(); }});
    UIUtil::AddListener(_formButton, {this, &FullIllustration::ChangeForm});
    UIUtil::AddListener(_illustrationButton, {this, &FullIllustration::ChangeIllustration});
    _gestures->OnPinch.Add({this, &FullIllustration::OnPinch});
}

void FullIllustration::Select(const PlayerStyleData* style)
{
    _selectStyleImageId = FieldOf(style, &PlayerStyleData::ImageId);
}

Routine FullIllustration::Show(Ref<PlayerStyleData> style)
{
    _style = style;
    if (_isRecollection)
        Select(style);
    // Still true from the last visit; without this the loop below would end at once.
    _isLeaving = false;
    GetSceneObject()->SetActive(true);
    UIUtil::SetText(_title, GetStyleAndCharaName(GetStyleRecord(style)));
    ShowArt(style);
    ShowForm();
    UpdateIllustrationButton();
    while (!_isLeaving)
        co_yield Frame();
    _art->Cancel();
    // ChangeIllustration leaves _style alone, so this compares with the illustration at the start.
    // However often it was changed, one request goes out, and none when the player came round to
    // the first again.
    if (!_isRecollection && _selectStyleImageId != _style->ImageId)
        co_yield SaveIllustration();
    GetSceneObject()->SetActive(false);
}

void FullIllustration::ShowArt(const Ref<PlayerStyleData>& style)
{
    _art->Initialize(style, _isRecollection ? SpineManager::Type::Large : SpineManager::Type::Normal);
}

Routine FullIllustration::SaveIllustration()
{
    const auto answer = co_await Hub<HomeState>()->SendHomeStyleSet({}, {_selectStyleImageId});
    co_yield DialogManager::TellFailure(answer);
}

void FullIllustration::EachFrame()
{
    Screen::EachFrame();
    if (_isPinching && !Pointer::IsDown) // only then a finger may move the picture again
    {
        _isPinching = false;
        _scrollRect->SetEnabled(true);
    }
}

void FullIllustration::OnPinch(float growth)
{
    // The exchange gives the former value, so scrolling is switched off once per pinch; EachFrame
    // switches it on again.
    if (!std::exchange(_isPinching, true))
        _scrollRect->SetEnabled(false);
    constexpr float Step = 0.05f;
    // Only the sign of the growth counts: three growing calls take a scale of 1 to 1.15.
    SetScale(_pinchScale + (growth > 0 ? Step : -Step));
}

void FullIllustration::SetScale(float scale)
{
    _pinchScale = std::clamp(scale, _pinchScaleRange.X, _pinchScaleRange.Y);
    _art->GetTransform()->SetLocalScale({_pinchScale, _pinchScale, 1});
}

void FullIllustration::OnPointerClick(PointerEvent& event)
{
    // A click that belongs to a pinch or a drag is no tap.
    if (_isPinching || event.IsDragging)
        return;
    // The first click of a double tap comes through here as well, so the voice starts before the
    // second one resets the picture.
    if (event.ClickCount < 2)
        return _art->PlayVoice();
    _scrollRect->SetOffset({});
    SetScale(1);
}

void FullIllustration::ChangeForm()
{
    _isDispSpine = !_isDispSpine;
    ShowForm();
}

void FullIllustration::ShowForm()
{
    _art->ChangeDispMode(_isDispSpine);
    UIUtil::SetDisplay(_stillCheck, !_isDispSpine);
}

void FullIllustration::ChangeIllustration()
{
    const auto images = GetUnlockedImages(_style->StyleId);
    auto next = std::ranges::find(images, _selectStyleImageId, &MstPlayerImageRecord::Id);
    if (images.size() < 2)
        return;
    // With images 10, 20 and 30, 20 leads to 30 and 30 back to 10; a choice that isn't among them
    // leads to the first.
    if (next == images.end() || ++next == images.end())
        next = images.begin();
    _selectStyleImageId = (*next)->Id;
    // The clone carries the new image to the art; writing it into _style would make Show see no
    // change and save nothing.
    const auto style = Clone(_style);
    style->ImageId = _selectStyleImageId;
    ShowArt(style);
    UpdateIllustrationButton();
}

void FullIllustration::UpdateIllustrationButton()
{
    auto images = GetUnlockedImages(_style->StyleId);
    // Sorted only for the check: the first is now the one with the lowest RarityId, and the check
    // appears for any other. ChangeIllustration goes through the images in their unsorted order.
    std::ranges::stable_sort(images, {}, &MstPlayerImageRecord::RarityId);
    const auto selected = std::ranges::find(images, _selectStyleImageId, &MstPlayerImageRecord::Id);
    UIUtil::SetDisplay(_illustrationButton, images.size() > 1);
    UIUtil::SetDisplay(_illustrationCheck, selected != images.begin() && selected != images.end());
}

void FullIllustration::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_title, _art, _scrollRect, _backButton, _voiceButton, _formButton, _stillCheck,
        _illustrationButton, _illustrationCheck, _gestures));
    fields.BindOptional(NAMED(_pinchScaleRange, _isRecollection));
}

} // namespace App
