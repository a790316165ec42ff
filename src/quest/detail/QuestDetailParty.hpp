#pragma once
#include "art/living/DisplayOffsetLoader.hpp"
#include "crew/info/CharacterPicture.hpp"
#include "dialogs/TaskComponent.hpp"
#include "engine/ui/Gestures.hpp"
#include "party/rows/PartySortButtonList.hpp"
#include "quest/detail/QuestDetailPartyList.hpp"
#include "ui/lists/Carousel.hpp"

#include <array>

namespace App
{

class QuestDetail;

// The party that goes: who is in it and how strong they are, with its leader beside. The player turns to the other ones
// by hand; the one that is shown counts from SaveCurrentPartyNo on.
class QuestDetailParty final : public TaskComponent
{
public:
    struct Setting
    {
        PartyEditQuestInfo QuestInfo;
        Ref<ClientPartyData> FixedPartyData; // that the quest prescribes; none: the player's own
        Ref<ClientPartyUnitData> ExtraUnit; // a guest
        bool RestrictCamp = false;
    };

    Callback<void()> OpenPartyEdit;
    Callback<void(int64_t styleId, bool isExtra)> OpenCharaInfo;
    Callback<void(int32_t partyNo)> ChangeParty; // another one is shown
    Callback<void()> OnSwipeRight, OnSwipeLeft; // beside the party
    Callback<bool()> IsHostReady;

    void Initialize(Setting setting);
    void ReInitialize(); // with the party that counts
    void ReOpenSpine(); // whoever leads comes in again
    bool IsMoving() const { return !IsIdle(); }

    int32_t GetDirtyPartyNo() const; // that is shown
    void SaveCurrentPartyNo() const;
    void ClearCurrentParty() { _currentPartyNo = 0; } // the next Initialize shows the one that counts
    Ref<ClientPartyData> GetParty() const; // that would go

    void SetButtons(bool isOn); // the ways to other parties, and everybody in this one
    void SetPartyListButton(bool isOn); // all of the strip is one button, for who is led by hand
    AppButton* GetPartyButton() const { return _partyListButton; }

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void WhenDisabled() override { _leaderStyleId = 0; } // they come in again, and may not have arrived

    QuestDetailPartyList* Row() const { return _partyLists[_row]; }
    bool IsRescue() const;
    bool IsWall() const; // which has parties of its own
    void Show();
    void ShowExtra();
    void ShowPartyData();
    Routine ShowLeader();
    Routine Slide(int way);
    void OnTapItem(int64_t styleId);
    void OnSwipe(const Swipe& swipe);

    std::array<Handle<QuestDetailPartyList>, 2> _partyLists; // the one on screen, and the one that comes
    Handle<QuestDetailPartyListItem> _extraUnitItem;
    Handle<SceneObject> _background; // a button itself, for whoever taps beside everything
    Handle<SceneObject> _swipeBlock, _nullPartyName, _nullExtra, _nullCaution, _nullPartyLvCap;
    Handle<SceneObject> _weakElements, _strongElements; // say why the Might isn't the same as elsewhere
    std::vector<Handle<Label>> _partyNoTexts; // lit and not
    Handle<Label> _partyNameText, _partyMightNumText, _cautionText, _lvCapNumText, _extraTagText;
    Handle<MaterialContainer> _mightMaterialContainer; // "Status_UpMix", "Status_Up", "Status_Down"
    Handle<PartySortButton> _partySortButton;
    Handle<AppButton> _rightButton, _leftButton, _partyListButton;
    Handle<Carousel> _carousel;
    Handle<Gestures> _gestures;
    Handle<CharacterPicture> _leader;
    Handle<SceneObject> _leaderFigure; // all of it but the light behind
    Handle<ClipPlayer> _leaderAnimation; // "InL", "OutL"

    Setting _setting;
    int32_t _currentPartyNo = 0;
    size_t _row = 0;
    int64_t _leaderStyleId = 0;
    DisplayOffsetLoader _offsets;
};

} // namespace App
