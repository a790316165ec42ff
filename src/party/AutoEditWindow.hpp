#pragma once
#include "dialogs/Screen.hpp"
#include "hub/party/PartyEditQuestInfo.hpp"
#include "kit/lists/SortFilterButtonListItem.hpp"
#include "party/AutoEditParam.hpp"

#include <span>

namespace App
{

// What the object that opens an AutoEditWindow is told. It then takes the window away with Dismiss().
struct IEventSystemAutoEdit
{
    virtual ~IEventSystemAutoEdit() = default;
    virtual void SetAutoEdit(const AutoEditParam& param) = 0;
    virtual void CloseAutoEditWindow() = 0;
};

// What the game may change when it makes up a party or equips somebody, and what it should prefer: at first whatever
// helps in the quest.
class AutoEditWindow final : public Screen
{
public:
    enum class InitType
    {
        PartyEdit,
        CharacterEdit, // of one member, as the last one
        WallDefensePartyEdit,
        WallDefenseCharacterEdit
    };

    void Initialize(const Handle<SceneObject>& parent, InitType type, const Ref<const PartyEditQuestInfo>& questInfo,
        int32_t partyNo);
    void BringIn();
    bool IsDisplay() const { return GetSceneObject()->IsActive(); }
    void Dismiss(bool destroy); // else it is only hidden
    int32_t PartyNo() const { return _partyNo; }

    static std::span<const AutoEditParam::AutoEditType> GetAutoEditType(InitType type);
    static AutoEditParam GetFirstParam(InitType type, const PartyEditQuestInfo* quest);

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void OnTapBack() override { OnTapCancel(); }
    void OnTapOK();
    void OnTapCancel();
    void OnTapReset();

    Handle<SceneObject> _content;
    Ref<const Template> _sortFilterButtonList;
    Handle<AppButton> _okButton, _cancelButton, _resetButton;
    Handle<Label> _titleText;

    std::vector<std::pair<AutoEditParam::AutoEditType, Handle<SortFilterButtonListItem>>> _filterCategoryList;
    Handle<SceneObject> _parent;
    AutoEditParam _editParam; // as the rows begin
    int32_t _partyNo = 0;
    bool _isOpen = false; // until the player has decided
};

} // namespace App
