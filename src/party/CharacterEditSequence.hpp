#pragma once
#include "dialogs/Screen.hpp"
#include "engine/ui/Canvas.hpp"
#include "gear/information/AccessoryInformation.hpp"
#include "gear/information/SpiritInformation.hpp"
#include "gear/information/WeaponInformation.hpp"
#include "hub/party/CharacterParameter.hpp"
#include "kit/icons/CharacterIcon.hpp"
#include "kit/lists/ItemListBox.hpp"
#include "kit/panels/CharaEditAccessoryInfo.hpp"
#include "kit/panels/SimpleWeaponInfo.hpp"
#include "kit/panels/SpiritCustomInfo.hpp"
#include "kit/skills/DetailWindows.hpp"
#include "party/AttributeCorrelationDiagram.hpp"
#include "party/AutoEditWindow.hpp"
#include "party/EditedPartys.hpp"

#include <array>

namespace App
{

// What one member of a party carries: a list of everything that they could, with what they have and what they would
// have beside it. It changes the party that it was opened for: crew/CharacterEdit.json
class CharacterEditSequence final : public Screen,
                                    public IEventSystemWeaponItem,
                                    public IEventSystemItemListBox,
                                    public IEventSystemAutoEdit
{
public:
    using Position = MstPartyUnitPositionEnum;
    enum class InitType
    {
        Weapon,
        Spirit,
        Accessory
    };
    struct Setting
    {
        std::shared_ptr<EditedPartys> Partys;
        int32_t PartyNo = 0;
        CharacterEditSequence::Position Position{};
        InitType Type = InitType::Weapon; // the tab that is open first
        int CanvasOrder = 1;
        Ref<const PartyEditQuestInfo> QuestInfo;
        Callback<void(Way)> OnTransScene; // another scene is wanted
        Callback<Reply<bool>()> Save; // before a workshop changes what the party has
    };

    Callback<void(bool isChanged)> OnClose; // its owner ends it

    void Initialize(Setting setting);

private:
    static constexpr size_t Tabs = 3;
    static constexpr size_t Members = 7;

    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void OnTapBack() override { Do({this, &CharacterEditSequence::Leave}); }

    // ---- who
    Ref<PartyUnitData> Unit() const { return _setting.Partys->GetUnit(_setting.PartyNo, _setting.Position); }
    void ShowMember();
    void ShowMemberIcons();
    void ShowCharaList(bool isShown);
    void Step(int way); // to the next member, round and round
    void TurnTo(Position position);

    // ---- what
    int64_t GetEquipped() const; // of the open tab, by its unique index
    bool IsUnfolded() const; // there must be something to tell more about
    int64_t& Pick() { return _picks[size_t(_setting.Type)]; }
    int64_t GetPick() const { return _picks[size_t(_setting.Type)]; }
    void ShowList();
    void ShowPanels();
    void ShowWeapons();
    void ShowSpirits();
    void ShowAccessories();
    void ShowOk();
    void OpenTab(InitType type);
    void OnPick(int64_t uniqueIdx);
    void OnTapItem(ItemListItem* cell);
    void OnPressItem(ItemListItem* cell);
    void OnTapWeaponItem(WeaponListItem* item) override;
    void OnPressWeaponItem(WeaponListItem* item) override;
    bool OnTapSortFilter() override { return IsIdle(); }
    void TakeOff();
    void SetGear(InitType type, int64_t uniqueIdx);
    int64_t GetMight() const;

    Routine OnTapOk();
    Routine Leave();
    void OnTapAutoEquip();
    void SetAutoEdit(const AutoEditParam& param) override;
    void CloseAutoEditWindow() override { _autoEditWindow->Dismiss(false); }

    Routine ShowWeaponInfo(Ref<WeaponData> weapon, bool isInList);
    Routine ShowSpiritInfo(Ref<SpiritData> spirit, bool isInList);
    Routine ShowAccessoryInfo(Ref<AccessoryData> accessory, bool isInList);
    void CatchUp(); // after the player's gear may have changed
    Routine ShowAbilityList(List<Ref<const MstAbilityElementRecord>> elements);
    void ChangeFolding();

    Handle<Canvas> _canvas;
    Handle<Label> _characterText;
    Handle<SceneObject> _portraitRoot; // where no panel lies
    Handle<Image> _portrait;
    std::array<Handle<CharacterIcon>, Members> _characterIcons; // by place
    std::array<Handle<Label>, Members> _characterLevelText;
    std::array<Handle<SceneObject>, Members> _characterMarks; // whose gear it is
    Handle<SceneObject> _nullCharaList; // all of these
    Handle<AppButton> _buttonOpenCharaList, _buttonCloseCharaList;
    Handle<ItemListBox> _itemListBox;
    std::array<Handle<AppToggle>, Tabs> _tabs;
    std::array<Handle<SceneObject>, Tabs> _panels; // what somebody has of each kind, and would have
    Handle<SimpleWeaponInfo> _currentWeaponInfo, _newWeaponInfo;
    Handle<SpiritCustomInfo> _currentSpiritInfo, _newSpiritInfo;
    Handle<CharaEditAccessoryInfo> _currentAccessoryInfo, _newAccessoryInfo;
    Handle<SceneObject> _arrow;
    Handle<AttributeCorrelationDiagram> _attributeCorrelationDiagram;
    Handle<DetailWindows> _details;
    Handle<AppButton> _buttonOk, _buttonBack, _buttonAutoEquip, _buttonArrowR, _buttonArrowL;
    Ref<const Template> _weaponInformation, _spiritInformation, _accessoryInformation, _autoEditWindowSource;

    SpriteManager::LoadInfo _portraitLoad;
    Setting _setting;
    std::array<int64_t, Tabs> _picks{}; // chosen on each tab, and not taken yet; 0 for none
    bool _isDispSimple = true, _isChange = false;
    Handle<AutoEditWindow> _autoEditWindow;
};

} // namespace App
