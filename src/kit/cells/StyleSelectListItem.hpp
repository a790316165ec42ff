#pragma once
#include "art/sprites/SpriteManager.hpp"
#include "data/queries/lists/SortParam.hpp"
#include "kit/icons/AttributionIcon.hpp"
#include "kit/icons/PanelPointIcon.hpp"
#include "kit/icons/StarOfFateIcon.hpp"
#include "kit/icons/WeaponTypeIcon.hpp"
#include "records/master/message_ids_names.hpp"
#include "records/user/chara.hpp"
#include "ui/AppButton.hpp"

namespace App
{

// Somebody in one of their coats, with what matters where it is picked: kit/StyleSelectListItem.json
class StyleSelectListItem final : public QelComponent
{
public:
    enum class Mode
    {
        ImageSelect,
        AbilityPanel,
        RarityBreak,
        Recollection // to be looked at, when the service has ended
    };
    enum class Status // what the coat is good for
    {
        Playable,
        Suspend, // its wearer stands behind the other door
        Temporary,
        Invalid // nobody has it yet
    };

    Callback<void(Ref<PlayerStyleData>)> OnTapItem, OnPressItem;

    // It shows the level in place of the name when that is what the list is sorted by.
    void Initialize(const Ref<PlayerStyleData>& style, Mode mode, SortParam::Type paramType);
    void UpdateDisp();
    int64_t GetStyleId() const { return _style ? _style->StyleId : 0; }
    const Handle<AppButton>& GetButton() const { return _button; }
    void SetButton(bool isOn);
    void SetSelector(bool isShown);
    void SetForceRarityIcon(int64_t rarityId);
    void SetNewBadge(bool forceDisable); // panels have opened that the player hasn't seen

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void ShowNames();
    void ShowParam();
    void ShowMark(SceneObject* mark, Label* text, MstMessageTypeEnum message);
    void ShowAbilityPanelMarks();
    void ShowRarityBreakMarks();
    void ShowRecollectionMarks();
    void ShowQuestMark(); // a star that is paid for, and not yet earned
    void ShowPartyMark();

    Handle<SceneObject> _nullSelect, _nullNotPlayable, _nullCanJoinOrder, _nullRarityBreakQuestOpen, _nullInParty,
        _nullName, _newBadge, _comBadge;
    Handle<Label> _notPlayableText, _rarityBreakQuestOpenStatusText, _inPartyStatusText, _styleNameText, _charaNameText,
        _lvText, _paramText;
    Handle<WeaponTypeIcon> _weaponTypeIcon;
    Handle<AttributionIcon> _attributionIcon;
    Handle<PanelPointIcon> _panelPointIcon;
    Handle<StarOfFateIcon> _starOfFateIcon;
    std::vector<Handle<SceneObject>> _rarityStarList;
    Handle<Image> _styleImage;
    Handle<AppButton> _button;

    SpriteManager::LoadInfo _loadInfo;
    Ref<PlayerStyleData> _style;
    Mode _mode = Mode::ImageSelect;
    Status _status = Status::Invalid;
    SortParam::Type _paramType{};
};

} // namespace App
