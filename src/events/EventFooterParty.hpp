#pragma once
#include "dialogs/TaskComponent.hpp"
#include "engine/ui/Gestures.hpp"
#include "quest/detail/QuestDetailPartyList.hpp"

#include <array>

namespace App
{

// The party that goes next, in the foot of an event. The player turns to the other ones, or sees the one that is on its
// way: events/FooterParty.json
class EventFooterParty final : public TaskComponent
{
public:
    struct Setting
    {
        PartyEditQuestInfo QuestInfo; // the event
        Ref<ClientPartyUnitData> ExtraUnit; // somebody beside the party
        Ref<ClientPartyData> FixedPartyData; // shown alone; there is nothing to turn
        bool DisplayExtraBlank = false; // where somebody may join
        std::string CautionText; // in the place of a fixed party's name
        std::string ExtraUnitText;
        Callback<void(int32_t partyNo)> OnChangeParty; // as soon as another one comes
        Callback<void()> OnTapPartyList;
    };

    void Initialize(Setting setting);
    void UpdateCurrentParty(); // to the one that counts; nothing is redrawn
    void SaveCurrentPartyNo() const; // the one that is shown counts from now on

    static int32_t GetNeighbour(int32_t partyNo, int way, int32_t partyNum); // after the last one comes the first

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;

    QuestDetailPartyList* Row() const { return _partyLists[_row]; }
    void ShowParty();
    void ShowExtra();
    Callback<void(int64_t styleId)> OnTapMember() const;
    Routine Turn(int way);
    void OnSwipe(const Swipe& swipe);

    std::array<Handle<QuestDetailPartyList>, 2> _partyLists; // the one that is seen, and the one that comes
    Handle<QuestDetailPartyListItem> _extraUnitItem;
    Handle<SceneObject> _objExtraFrame, _objExtraBlank, _objPartyName, _swipeBlock;
    Handle<Label> _textPartyNo, _textPartyName, _textCaution, _textExtraTag;
    Handle<AppButton> _leftButton, _rightButton;
    Handle<Gestures> _gestures;

    Setting _setting;
    int32_t _currentPartyNo = 0;
    size_t _row = 0;
};

} // namespace App
