#pragma once
#include "engine/ui/CanvasGroup.hpp"
#include "records/user/ranking.hpp"
#include "season/SeasonChallengeResultRankingItem.hpp"
#include "ui/AppButton.hpp"
#include "ui/CaptureScreenButton.hpp"

namespace App
{

// The ten best of a season, over the whole screen: the last ones first, each group until the player taps. While the
// season runs it is a report, once a week; afterwards it is final. season/ResultRanking.json
//   co_yield SeasonChallengeResultRanking::Show(_renderRoot, {.RankingDisplayDatas = rows, .SeasonName = title});
class SeasonChallengeResultRanking final : public QelComponent
{
public:
    struct Setting
    {
        bool Fixed = false; // final
        Time UpdateTime; // when it was counted
        List<Ref<RankingDisplayData>> RankingDisplayDatas;
        Text SeasonName;
    };

    static Routine Show(Handle<SceneObject> parent, Setting setting); // nothing without rows
    static void Join(); // the results of seasons that are over

private:
    static constexpr size_t HighBorder = 3, MiddleBorder = 7;

    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void Setup(Setting setting);
    Routine Play(bool isFixed);
    Routine PlayRank(size_t start, size_t end, Handle<SceneObject> group);
    Routine PlayBest();
    void OnClickSkip();

    Handle<ClipPlayer> _anim; // "Default", "InterimReport_In"
    Handle<SceneObject> _objEffect, _objTapScreen; // behind the first one; when all have come
    Handle<SceneObject> _objLowItems, _objMiddleItems;
    Handle<Label> _textTitle, _textSeasonNum, _textUpdateTime;
    Handle<AppButton> _btnSkip, _btnScreen;
    Handle<CaptureScreenButton> _captureButton; // whoever isn't among the first ones shows their group
    Handle<CanvasGroup> _controls; // not on a picture
    std::vector<Handle<SeasonChallengeResultRankingItem>> _listItems; // the best one first

    size_t _rankingNum = 0;
    bool _tapSkip = false, _tapScreen = false;
};

} // namespace App
