#pragma once
#include "dialogs/Screen.hpp"
#include "kit/icons/ItemModelIcon.hpp"
#include "kit/players/TitleIcon.hpp"
#include "ui/lists/QelUIEndlessGrid.hpp"

namespace App
{

// What there is for some places of a ranking: rankings/RankingRewardListItem.json
class RankingRewardListItem final : public QelComponent
{
public:
    struct Setting
    {
        int64_t RankHigh = 0, RankLow = 0; // the best and the last of them; 0 for all that follow
        List<Ref<ItemModel>> RewardItems;
    };

    void Setup(const Setting& setting);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_rankText, _titleIcon, _itemIcons)); }

    Handle<Label> _rankText;
    Handle<TitleIcon> _titleIcon;
    std::vector<Handle<ItemModelIcon>> _itemIcons;
};

// What an event gives for its final ranking: rankings/RankingRewardList.json
class RankingRewardList final : public Screen
{
public:
    struct Setting
    {
        MstEventTypeEnum EventType{}; // a rescue, an escape or the wall; others have none
        int64_t EventId = 0;
    };

    static Routine Show(Ref<const Template> window, Handle<SceneObject> parent, Setting setting); // until it is closed
    void Setup(const Setting& setting);
    static std::vector<RankingRewardListItem::Setting> GetRewards(const Setting& setting); // from the first place on

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_endlessGrid, _closeButton, _infoButton)); }
    void WhenCreated() override;
    void OnTapBack() override;
    void OnUpdateItem(int index, SceneObject* cell);
    Routine ShowInfo();

    Handle<QelUIEndlessGrid> _endlessGrid;
    Handle<AppButton> _closeButton, _infoButton;
    Setting _setting;
    std::vector<RankingRewardListItem::Setting> _rewards;
};

} // namespace App
