#pragma once
#include "data/rules/style/CalcPlayerStyle.hpp"
#include "hub/HubBase.hpp"
#include "records/protocol/growth.hpp"
#include "records/protocol/story.hpp"

namespace App
{

// The styles that the player has, their looks, and the next star.
class Styles : public virtual HubBase
{
public:
    Ref<CharaData> GetCharaDataByStyleId(int64_t styleId) const;
    List<Ref<PlayerStyleData>> GetCharaStyleList(int64_t charaId) const; // in the player's order
    Ref<PlayerStyleData> GetCharaStyleDataFirst(int64_t charaId) const;
    int64_t GetStyleImageId(int64_t styleId) const; // the one chosen; 0 for a style that isn't there

    using StyleRarity = std::pair<int64_t, int64_t>; // and the rarity that its next star leads to
    List<StyleRarity> GetCanRarityBreakStyleList() const; // those whose next star can be paid now
    List<Ref<PlayerStyleData>> GetPartRarityBreakableStyleList() const;
    std::pair<bool, int32_t> GetPartRarityBreakableCnt(int64_t styleId) const;
    // Whether a star can be had that the player wasn't told of. `saveList`: now the player knows.
    bool CheckRarityBreakBadge(bool saveList);

    AnswerTo<ProtocolUseStarOfFateForRarityBreakRequest> SendUseStarOfFateForRarityBreak(
        int64_t styleId, int64_t rarityId);
    AnswerTo<ProtocolPartRarityBreakRequest> SendPartRarityBreak(int64_t styleId);
    AnswerTo<ProtocolReadTrialPlayResultRequest> SendReadTrialPlay(int64_t trialPlayId, int64_t step);

private:
    CalcPlayerStyle::Setting StyleSetting() const;
};

} // namespace App
