#pragma once
#include "core/QelComponent.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/ui/Label.hpp"
#include "hub/event/EscapeResultData.hpp"
#include "records/master/escape_names.hpp"

namespace App
{

class EscapeRankIcon;
class EscapeResultGrade;
class EscapeResultItem;
class EventCmnResultRanking;

// How quickly somebody got out: the time beside the best one, what it brought, each new grade, and a better place.
class EscapeResultList final : public QelComponent
{
public:
    Routine Play(EscapeResultStartData setting);
    bool IsShowClearRank() const { return _isShowClearRank; } // all of the record is seen
    bool IsShowRanking() const { return _isShowRanking; } // the new place lies over it

    static bool IsNewRecord(const EscapeData* before, const EscapeData* now);
    static std::vector<MstEscapeClearRankTypeEnum> GetNewRanks(
        const EscapeData* before, const EscapeData* now); // the lowest first

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void ShowTimes(const EscapeResultStartData& setting);

    Handle<Label> _recordTimeText, _bestRecordText, _preBestTimeText;
    Handle<EscapeRankIcon> _clockRankIcon, _recordRankIcon;
    Handle<ClipPlayer> _clockAnim, _newRecordAnim; // "Default", "Loop"
    Handle<EscapeResultItem> _item;
    Handle<EscapeResultGrade> _grade;
    Handle<EventCmnResultRanking> _ranking;
    bool _isShowClearRank = false, _isShowRanking = false;
};

} // namespace App
