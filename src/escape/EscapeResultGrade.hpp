#pragma once
#include "kit/events/EscapeRankIcon.hpp"
#include "kit/events/EventResultSheet.hpp"
#include "kit/icons/ItemModelIcon.hpp"

namespace App
{

// A grade that was never reached before, and what comes with it.
class EscapeResultGrade final : public EventResultSheet
{
public:
    Routine Play(int64_t eventId, int64_t dungeonId, MstEscapeClearRankTypeEnum rank);

private:
    void Bind(SceneFields& fields) override;

    Handle<EscapeRankIcon> _rankIcon;
    std::vector<Handle<ItemModelIcon>> _itemModelIcons;
};

} // namespace App
