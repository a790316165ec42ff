#pragma once
#include "hub/HubBase.hpp"
#include "records/master/destiny_names.hpp"
#include "records/protocol/story.hpp"
#include "records/user/progress.hpp"
#include "records/user/rules.hpp"

#include <utility>

namespace App
{

// The Questions and their two answers, bookmarks, and the king signs that three answers make.
class Destinies : public virtual HubBase
{
public:
    static int64_t GetSelectedRouteNpcStyleId(int64_t worldLayerId, MstDestinyRouteTypeFlags route); // 0 for nobody
    static int64_t GetSelectedRouteDramaSceneId(int64_t questId, MstDestinyRouteTypeFlags route); // its ending
    MstDestinyRouteTypeFlags GetTemporarySelectedRoute(int64_t worldLayerId) const; // before it is final
    static List<int64_t> GetWorldLayerKeyCharacterList(int64_t worldLayerId);
    // Whether both answers are then known.
    bool CheckWorldLayerDestinyRouteComplete(int64_t worldLayerId, MstDestinyRouteTypeFlags selectedRoute) const;

    Ref<CalcBookmark::CalcResult> CalcBookmarkCheck(int64_t worldLayerId) const;
    int64_t GetBookmarkNum(int64_t bookmarkId) const; // which is the world layer that it is from
    AnswerTo<ProtocolUseBookmarkRequest> SendUseBookmark(int64_t worldLayerId);
    AnswerTo<ProtocolChangeDestinyRequest> SendChangeDestiny(int64_t worldLayerId, MstDestinyRouteTypeFlags route);

    struct KingSignCalcParam
    {
        bool IsDungeon = false, IsEnding = false; // neither: what the player has
        int64_t WorldLayerId = 0;

        bool WorldLayerValid() const { return WorldLayerId > 0; }
    };
    // The sign that this layer settles, and where it leads by the answer that is being given.
    std::pair<Ref<const MstKingSignRecord>, Ref<const MstKingSignRouteSettingRecord>> GetKingSignRouteSettingRecord(
        int64_t worldLayerId, MstDestinyRouteTypeFlags selected) const;
    List<Ref<KingSignData>> CalcKingSignDatas(const KingSignCalcParam& param) const; // as if it were final
};

} // namespace App
