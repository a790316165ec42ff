#pragma once
#include "art/living/SpineManager.hpp"
#include "core/SingletonComponent.hpp"
#include "engine/Reply.hpp"
#include "kit/icons/ContributionRankIcon.hpp"
#include "rankings/RankingResultCards.hpp"
#include "rankings/RankingResultMyRecord.hpp"
#include "rankings/RankingResultWindow.hpp"
#include "records/master/event.hpp"
#include "sns/SnsContents.hpp"
#include "ui/CaptureScreenButton.hpp"

namespace App
{

// The rank that the last event has brought, and somebody's word on it.
class ContributionResultHonor final : public RankingResultCard
{
public:
    Routine Play(int64_t eventId, MstContributionRankEnum rank);

private:
    void Bind(SceneFields& fields) override;
    void WhenDestroyed() override;
    void LoadNavigator(int64_t eventId);

    Handle<RankingResultEvent> _event;
    Handle<ContributionRankIcon> _rankIcon;
    Handle<SceneObject> _navigatorRoot, _charaRoot;
    Handle<Label> _rankText, _navigatorNameText, _commentText;
    SpineManager::LoadInfo _spineLoadInfo;
};

// What that rank brings from now on. It stays: whoever plays it takes it away.
class ContributionResultBonus final : public RankingResultCard
{
public:
    Routine Play(int64_t eventId, MstContributionRankEnum rank);

private:
    void Bind(SceneFields& fields) override;

    Handle<Label> _bonusText, _periodText;
};

// A contribution event has begun: what came of the last one, and what that brings now. The scene ContributionResult,
// over the home.
class ContributionResultSequence final : public SingletonComponent<ContributionResultSequence>
{
public:
    // Whether a login bonus came with it. Nothing happens, and nobody is called, when the player takes part already.
    static Reply<bool> StartContributionResult(Callback<void()> onStart, Callback<void()> onFinish);

private:
    void Bind(SceneFields& fields) override;
    void OnSingletonAwake() override;

    Reply<bool> Play(int64_t eventId); // begins and ends behind the loading cover; whether a login bonus came

    Handle<RankingResultWindow> _window;
    Handle<RankingResultMyRecord> _myRecord;
    Handle<RankingResultTitle> _title;
    Handle<ContributionResultHonor> _honor;
    Handle<ContributionResultBonus> _bonus;
    SnsContents::Data _share; // what a picture tells
    Handle<CaptureScreenButton> _captureButton; // beside the rank
};

} // namespace App
