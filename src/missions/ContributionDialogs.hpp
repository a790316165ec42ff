// What the contribution event tells in dialogs.
#pragma once
#include "dialogs/DialogContent.hpp"
#include "engine/Template.hpp"
#include "kit/icons/ContributionRankIcon.hpp"
#include "records/master/event.hpp"
#include "records/user/ranking.hpp"

#include <array>

namespace App
{

// What a rank brings while it is held: missions/RankBonusList.json
class ContributionRankBonusList final : public QelComponent
{
public:
    static constexpr int64_t NoBorder = -1;

    void Initialize(int64_t borderPoint, const Ref<const MstContributionRankSettingRecord>& rung);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_rankText, _bonusText, _emptyListItem)); }

    Handle<Label> _rankText, _bonusText;
    Handle<SceneObject> _emptyListItem;
};

// The player's own: missions/RankBonusDialogContent.json
class ContributionRankBonusDialogContent final : public DialogContent
{
public:
    void Initialize(const Ref<const MstContributionRankSettingRecord>& rung)
    {
        _list->Initialize(ContributionRankBonusList::NoBorder, rung);
    }

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_list)); }

    Handle<ContributionRankBonusList> _list;
};

// Those of all ranks, and the points that lead to each: missions/NextRankBonusDialogContent.json
class NextContributionRankBonusDialogContent final : public DialogContent
{
public:
    void Initialize(
        const Ref<const MstContributionEventRecord>& current, const Ref<const MstContributionEventRecord>& next);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_parent, _listTemplate)); }

    Handle<SceneObject> _parent;
    Ref<const Template> _listTemplate;
};

// Where the points come from: missions/PointInfoDialogContent.json
class ContributionEventPointInfoDialogContent final : public DialogContent
{
public:
    void Initialize(const List<Ref<ContributionPointData>>& points);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_names, _points, _totalText)); }

    std::vector<Handle<Label>> _names, _points; // missions, then one event each
    Handle<Label> _totalText;
};

// A past event: missions/ContributionHistoryDialogContent.json
class ContributionHistoryDialogContent final : public DialogContent
{
public:
    struct Setting
    {
        int64_t ContributionId = 0, TotalPoint = 0;
    };

    static Routine Show(int64_t contributionId, int64_t totalPoint);
    void Initialize(const Setting& setting);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_seasonText, _periodText, _totalText, _rankIcon)); }

    Handle<Label> _seasonText, _periodText, _totalText;
    Handle<ContributionRankIcon> _rankIcon;
};

// "2026-12-01～2027-01-01", on the device's clock.
std::string GetContributionPeriodText(int64_t contributionId);
std::string GetBorderText(int64_t points); // "50pt～"

} // namespace App
