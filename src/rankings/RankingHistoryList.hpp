#pragma once
#include "dialogs/Screen.hpp"
#include "rankings/RankingHistoryListItem.hpp"
#include "records/user/ranking_names.hpp"
#include "ui/lists/QelUIEndlessGrid.hpp"

namespace App
{

// Where somebody stood in all that is over, the latest first: rankings/RankingHistoryList.json
class RankingHistoryList final : public Screen
{
public:
    struct Setting
    {
        int64_t UserId = 0;
        bool IsOwn = true;
        bool IsShrink = false; // a part of another window: the list alone
        bool IsNpc = false; // somebody without a history
        Handle<SceneObject> RankingListParent; // where a ranking opens
        Callback<void()> OnClickBack; // whoever made the list takes it away
    };
    // What a contribution event came to, in a dialog. Empty: those rows can't be tapped.
    static inline Callback<Routine(int64_t contributionId, int64_t totalPoint)> ShowContribution;

    static Routine Show(Handle<SceneObject> parent); // the player's own, until it is closed
    void Setup(const Setting& setting);
    bool IsShowList() const { return _isLoaded && IsIdle(); }

    using Rows = std::vector<RankingHistoryListItem::Setting>;
    static Rows MakeRows(const List<Ref<RankingHistoryData>>& rankings,
        const List<Ref<ContributionHistoryData>>& contributions, bool isOwn);

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void OnTapBack() override;
    Routine Load();
    void OnUpdateItem(int index, SceneObject* cell);

    Handle<SceneObject> _root, _headerRoot, _backgroundRoot, _messageRoot, _emptyRoot, _listRoot;
    Handle<AppButton> _backButton;
    Handle<Label> _headerText;
    Handle<QelUIEndlessGrid> _endlessGrid;
    Setting _setting;
    Rows _rows;
    bool _isLoaded = false;
};

} // namespace App
