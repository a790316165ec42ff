#pragma once
#include "base/Time.hpp"
#include "kit/marks/CombineText.hpp"
#include "records/master/common_names.hpp"
#include "ui/AppButton.hpp"

namespace App
{

// The player's place and best score, in the foot of an event: events/FooterScore.json
class EventFooterScore final : public QelComponent
{
public:
    // What each event counts, the player's place, and what a tap does.
    void ShowTime(int64_t ranking, Span time, const Callback<void()>& onClickInfo);
    void ShowPoint(int64_t ranking, int64_t point, const Callback<void()>& onClickInfo, const std::string& unit,
        const std::string& title = {}); // without one the caption stays

    void UpdateRankingOrder(MstEventTypeEnum eventType, int64_t order, int64_t score); // as a list has just told it

    static std::string GetTimeText(Span time);
    static std::string GetPointText(int64_t point, const std::string& unit);

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void SetRanking(int64_t ranking);

    Handle<Label> _textPointTitle, _textPoint, _textTime;
    Handle<SceneObject> _objEscape, _objRescue, _objRankingInfo; // the time, the points, the place
    Handle<AppButton> _button;
    Handle<CombineText> _combineText; // of the place
    Callback<void()> _onClickInfoCallback;
};

} // namespace App
