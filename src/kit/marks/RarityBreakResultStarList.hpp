#pragma once
#include "kit/marks/RarityBreakResultStar.hpp"

namespace App
{

// A coat's stars, from the first one on: kit/RarityBreakStars.json
class RarityBreakResultStarList final : public QelComponent
{
public:
    void NormalDisp(int64_t rarityId, int64_t maxRarityId); // at rest
    // One after another; then the callback, and the star of the new rarity lights up. Without one nothing comes.
    Routine PlayIn(int64_t upRarityId, int64_t maxRarityId, Callback<void()> callback);
    void PlayAtOnce(int64_t upRarityId, int64_t maxRarityId); // all together; the one of the new rarity lights up
    Routine PlayMove(); // the whole row steps aside

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_stars, _baseAnimation, _starAnimation)); }
    void ShowStars(int64_t maxRarityId);

    std::vector<Handle<RarityBreakResultStar>> _stars;
    Handle<ClipPlayer> _baseAnimation; // "In"
    Handle<ClipPlayer> _starAnimation; // "Move", "Loop"
};

} // namespace App
