/*
 * Declares the confirmation page, of which the menu holds one for each route. The owner sets the
 * callbacks and the contents first, then runs In, Out and Select as its own states change.
 */
#pragma once
#include "drama/destiny/DestinyChoiceKeyCharaControl.hpp"
#include "drama/destiny/DestinyChoiceResourceLoader.hpp"
#include "ui/AppButton.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

// One door, looked at closely: what it brings, and who speaks for it.
class DestinyChoiceMenuConfirmControl final : public QelComponent
{
public:
    using KeyCharas = std::vector<DestinyChoicePlayParameter::KeyCharaSetting>;

    // Must be set before the buttons can be clicked, as OnClickOk and OnClickCancel call them
    // directly.
    Callback<void()> OnClickOkAction, OnClickCancelAction;

    void SetHero(const Ref<const Picture>& picture);
    void SetBackground(const Ref<const Picture>& picture); // what lies behind the door
    void SetMainChara(
        const DestinyChoicePlayParameter::MainCharaSetting& chara, const DestinyChoiceResourceLoader& loader);
    // Characters beyond the number of slots are left out.
    void SetKeyChara(const KeyCharas& route, const DestinyChoiceResourceLoader& loader);
    void SetKeyCharaWorldLayerZero(const KeyCharas& route, const DestinyChoiceResourceLoader& loader); // two at most
    // Gives back the portraits and prefabs of the slots, but leaves texts and the other pictures.
    void ReleaseAllChara();

    // Set as it is, whereas the yell and the information go through DestinyChoiceText::Prepare.
    void SetSynthesisKeyword(const std::string& text) { DestinyChoiceText::Set(_selectSynthesisKeywords, text); }
    void SetSynthesisYell(const std::string& text);
    void SetInformation(const std::string& text);
    void SetInteractableButtons(bool interactable);

    Routine In();
    // Runs the callback once the clip is over.
    Routine Out(Callback<void()> callback);
    Routine Select(MstDestinyRouteTypeFlags route, int64_t selectionHeroVoiceId);

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void OnClickOk() { OnClickOkAction(); }
    void OnClickCancel() { OnClickCancelAction(); }
    // Shared by the two public variants; most is the upper limit of slots to fill.
    void SetKeyChara(const KeyCharas& route, const DestinyChoiceResourceLoader& loader, size_t most);

    std::vector<Handle<Label>> _selectSynthesisKeywords, _selectSynthesisYells;
    Handle<Label> _informationText;
    Handle<Image> _heroImage, _background;
    Handle<DestinyChoiceKeyCharaControl> _mainCharaCtrl;
    std::vector<Handle<DestinyChoiceKeyCharaControl>> _keyCharaCtrls;
    Handle<AppButton> _okButton, _cancelButton;
    Handle<ClipPlayer> _animation; // "Default", "Out", "SelectL" and "SelectR"
};

} // namespace App
