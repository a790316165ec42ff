#pragma once
#include "art/sprites/SpriteManager.hpp"
#include "engine/ClipPlayer.hpp"
#include "kit/icons/ContributionRankIcon.hpp"
#include "kit/players/TitleIcon.hpp"

namespace App
{

// One of the best of a season: season/ResultRankingItem.json
class SeasonChallengeResultRankingItem final : public QelComponent
{
public:
    struct Setting
    {
        bool IsOwn = false;
        int64_t OrderNum = 0;
        int64_t TitleId = 0, StyleId = 0;
        MstContributionRankEnum ContributionRank{};
        Text PlayerName;
        Callback<void()> PlayLoopCallback; // the card stands still
    };

    void Setup(const Setting& setting); // it stays hidden until it plays
    bool IsLoadFinished() const { return !_loadInfo.LoadState || _loadInfo.LoadState->IsDone(); }
    void PlayIn();
    void PlayLoop(); // at once

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    Routine ComeIn();

    Handle<ClipPlayer> _anim; // "In", "Default"
    Handle<Image> _imgStyle;
    Handle<SceneObject> _objRoot, _objTag;
    Handle<SceneObject> _objOrderMiddleLow; // the number alone
    std::vector<Handle<SceneObject>> _objOrderHigh; // a medal for each of the first three
    Handle<Label> _textOrderNum, _textPlayeName;
    Handle<TitleIcon> _iconTitle;
    Handle<ContributionRankIcon> _iconContributionRank;
    Handle<ColorContainer> _colorContainer;

    SpriteManager::LoadInfo _loadInfo;
    Callback<void()> _playLoopCallback;
    bool _isLooping = false;
};

} // namespace App
