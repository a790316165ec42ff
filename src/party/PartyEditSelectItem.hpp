#pragma once
#include "hub/party/PartyEditMode.hpp"
#include "kit/cells/CommonIconParam.hpp"
#include "kit/icons/SpiritIcon.hpp"
#include "kit/marks/CommonRarityBase.hpp"

namespace App
{

// Somebody, or a spirit, to be taken into a party: party/PartyEditSelectItem.json
class PartyEditSelectItem final : public QelComponent
{
public:
    struct Setting
    {
        Ref<PlayerStyleData> Style; // or
        Ref<SpiritData> Spirit;
        Ref<PartyData> Party; // that is edited, among
        Parties LocalPartys;
        Ref<const PartyEditQuestInfo> QuestInfo;
        Ref<const EventTimeInfoList> Events;
        Ref<const App::SortParam> SortParam;
        bool IsSelected = false; // stands in the place now
        bool IsDungeon = false;
    };

    Callback<void(PartyEditSelectItem*)> OnTap, OnPress;

    void Initialize(const Setting& setting);
    const Ref<PlayerStyleData>& GetStyleData() const { return _setting.Style; }
    const Ref<SpiritData>& GetSpiritData() const { return _setting.Spirit; }
    Handle<AppButton> GetButton() const { return _button; }

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void OnTapItem();

    Handle<CharacterIcon> _characterIcon;
    Handle<SpiritIcon> _spiritIcon;
    Handle<CommonRarityBase> _rarityBase;
    Handle<SceneObject> _selectedImage;
    Handle<CommonIconParam> _commonIconParam;
    Handle<SceneObject> _nullCaution; // a spirit that can't protect yet
    Handle<AppButton> _button;
    Setting _setting;
};

} // namespace App
