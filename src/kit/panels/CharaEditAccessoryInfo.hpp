/*
 * Declares the accessory panel, the Setting that feeds it and the callbacks through which it
 * reports taps. A caller builds a Setting, by hand or with CreateSetting, and passes it to
 * Initialize. The panel keeps its own copy, since later taps still ask OnParentReady.
 */
#pragma once
#include "kit/cells/AccessoryListItem.hpp"
#include "kit/panels/ParamText.hpp"
#include "kit/panels/WeaponAbilityItem.hpp"
#include "records/master/item_names.hpp"

namespace App
{

// The accessory that is looked at, beside a list of them: content/templates/gear/CharaEditAccessoryInfo.json
class CharaEditAccessoryInfo final : public QelComponent
{
public:
    // EquipNext brings up _nullButton and Dismantle brings up _nullLock; both equip modes also
    // mark the icon as being edited.
    enum class Mode
    {
        Normal,
        EquipNext, // what somebody would wear
        EquipBase, // what they wear
        Dismantle
    };

    struct Setting
    {
        // Null is allowed and gives an empty panel.
        Ref<AccessoryData> Accessory;
        CharaEditAccessoryInfo::Mode Mode = CharaEditAccessoryInfo::Mode::Normal;
        Ref<const PartyEditQuestInfo> QuestInfo; // as for AccessoryListItem
        Ref<Shared::PartyData> PartyData;
        List<Ref<Shared::PartyData>> LocalPartys;
        Callback<bool()> OnParentReady; // taps count only then
    };

    Callback<void(Ref<AccessoryData>)> OnShowInfo, OnTapLock;
    Callback<void(List<Ref<const MstAbilityElementRecord>>)> OnTapAbility;

    // The player's own parties stand for those that are left out.
    static Setting CreateSetting(const Ref<AccessoryData>& accessory, Mode mode, const Ref<PartyData>& party = {},
        const List<Ref<PartyData>>& localPartys = {}, const Ref<const PartyEditQuestInfo>& questInfo = {},
        const Callback<bool()>& onParentReady = {});
    void Initialize(const Setting& setting);
    void SetEmpty();
    const Ref<AccessoryData>& GetAccessoryData() const { return _accessoryData; }

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void ShowRecord(const Ref<const MstAccessoryRecord>& record);
    // An unset OnParentReady counts as ready.
    bool IsReady() const { return !_setting.OnParentReady || _setting.OnParentReady(); }
    void OnTouchIcon(AccessoryListItem* cell) const;
    void OnTapLockButton() const;
    void OnTapAbilityItem() const;

    // All but _nullInfo and _nullEmpty are bound as optional and may be missing in a scene.
    Handle<SceneObject> _nullInfo, _nullEmpty, _nullParameter, _nullAbilityList, _nullButton, _nullLock, _iconLockOpen,
        _iconLockClose;
    Handle<AccessoryListItem> _accessoryIcon;
    // The scene fixes how many rows there are; values beyond that are not shown.
    std::vector<Handle<CharaEditAccessoryParamText>> _accessoryParamText;
    Handle<Label> _accessoryName;
    std::vector<Handle<WeaponAbilityItem>> _abilityItems;
    Handle<AppButton> _lockButton;

    Setting _setting;
    // Null while the panel is empty, even if _setting still names an accessory.
    Ref<AccessoryData> _accessoryData;
};

} // namespace App
