/*
 * Fills and animates the page on which one route is confirmed. The setters put in texts, pictures
 * and speakers beforehand; In, Out and Select then each play a clip and last as long as it does.
 * Clicks are passed on to the owner's two callbacks, so the page itself decides nothing and keeps
 * no state of the choice.
 */
#include "drama/destiny/DestinyChoiceMenuConfirmControl.hpp"

#include "audio/AudioManager.hpp"
#include "records/master/audio.hpp"

namespace App
{

HOVRA_COMPONENT(DestinyChoiceMenuConfirmControl)

namespace
{

using Kind = DestinyChoiceResourceLoader::RequestKind;

// They have said their lines, and only stand by.
template <class Setting>
void Show(DestinyChoiceKeyCharaControl* slot, const Setting* chara, const DestinyChoiceResourceLoader& loader)
{
    // A slot without a character is hidden, so nobody from an earlier filling remains in view.
    UIUtil::SetDisplay(slot, chara != nullptr);
    if (!slot || !chara)
        return;
    slot->Initialize();
    // Only the ids are passed on, and Message and Offset keep their defaults. The picture is
    // looked up by CharaId alone; body and face matter for the portrait.
    slot->SetChara({.CharaId = chara->CharaId, .BodyId = chara->BodyId, .FaceId = chara->FaceId},
        loader.GetLoadedSprite(Kind::CharaImage, chara->CharaId));
}

} // namespace

void DestinyChoiceMenuConfirmControl::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_selectSynthesisKeywords, _selectSynthesisYells, _informationText, _heroImage, _background,
        _mainCharaCtrl, _keyCharaCtrls, _okButton, _cancelButton, _animation));
}

void DestinyChoiceMenuConfirmControl::WhenCreated()
{
    // The listeners are this page's own methods, which look up the callbacks at the click, so the
    // owner can set those later.
    UIUtil::AddListener(_okButton, {this, &DestinyChoiceMenuConfirmControl::OnClickOk});
    UIUtil::AddListener(_cancelButton, {this, &DestinyChoiceMenuConfirmControl::OnClickCancel});
}

void DestinyChoiceMenuConfirmControl::SetHero(const Ref<const Picture>& picture)
{
    if (_heroImage)
        _heroImage->SetPicture(picture);
}

void DestinyChoiceMenuConfirmControl::SetBackground(const Ref<const Picture>& picture)
{
    if (_background)
        _background->SetPicture(picture);
}

void DestinyChoiceMenuConfirmControl::SetMainChara(
    const DestinyChoicePlayParameter::MainCharaSetting& chara, const DestinyChoiceResourceLoader& loader)
{
    // An id below 1 means that there is nobody, and the slot is hidden.
    Show(_mainCharaCtrl, chara.CharaId < 1 ? nullptr : &chara, loader);
}

void DestinyChoiceMenuConfirmControl::SetKeyChara(const KeyCharas& route, const DestinyChoiceResourceLoader& loader)
{
    SetKeyChara(route, loader, _keyCharaCtrls.size());
}

void DestinyChoiceMenuConfirmControl::SetKeyCharaWorldLayerZero(
    const KeyCharas& route, const DestinyChoiceResourceLoader& loader)
{
    SetKeyChara(route, loader, 2);
}

// Goes through the slots, not the characters, so that surplus slots are hidden too. With four
// slots, three characters and a limit of 2, slots 0 and 1 are filled, and 2 and 3 disappear.
void DestinyChoiceMenuConfirmControl::SetKeyChara(
    const KeyCharas& route, const DestinyChoiceResourceLoader& loader, size_t most)
{
    for (size_t i = 0; i < _keyCharaCtrls.size(); ++i)
        Show(_keyCharaCtrls[i], i < std::min(route.size(), most) ? &route[i] : nullptr, loader);
}

void DestinyChoiceMenuConfirmControl::ReleaseAllChara()
{
    if (_mainCharaCtrl)
        _mainCharaCtrl->Release();
    for (const auto& slot : _keyCharaCtrls)
        slot->Release();
}

void DestinyChoiceMenuConfirmControl::SetSynthesisYell(const std::string& text)
{
    DestinyChoiceText::Set(_selectSynthesisYells, DestinyChoiceText::Prepare(text));
}

void DestinyChoiceMenuConfirmControl::SetInformation(const std::string& text)
{
    DestinyChoiceText::Set(_informationText, DestinyChoiceText::Prepare(text));
}

void DestinyChoiceMenuConfirmControl::SetInteractableButtons(bool interactable)
{
    UIUtil::SetButtonInteractable(_okButton, interactable);
    UIUtil::SetButtonInteractable(_cancelButton, interactable);
}

Routine DestinyChoiceMenuConfirmControl::In()
{
    // A clip that is still running is stopped first, so In can follow directly on an unfinished
    // Out.
    UIUtil::StopSafe(_animation);
    co_yield UIUtil::WaitForPlayAnimation(_animation, "Default");
}

Routine DestinyChoiceMenuConfirmControl::Out(Callback<void()> callback)
{
    UIUtil::StopSafe(_animation);
    co_yield UIUtil::WaitForPlayAnimation(_animation, "Out");
    // Called only after the clip has ended, so the owner can hide the page without cutting it
    // short.
    callback();
}

Routine DestinyChoiceMenuConfirmControl::Select(MstDestinyRouteTypeFlags route, int64_t selectionHeroVoiceId)
{
    // Any route other than A takes the right-hand clip.
    const char* clip = route == MstDestinyRouteTypeFlags::A ? "SelectL" : "SelectR";
    UIUtil::Restart(_animation, clip);
    AudioManager::PlayVoice(MstAudioVoiceCategoryEnum::Chara, selectionHeroVoiceId);
    // The wait is the length of the clip; the voice isn't waited for.
    co_yield Seconds{UIUtil::GetAnimLength(_animation, clip)};
}

} // namespace App
