#pragma once
#include "core/QelComponent.hpp"
#include "engine/ui/Label.hpp"

namespace App
{

// Something waits, and how much of it: templates/ui/Badge.json.
class CommonBadge final : public QelComponent
{
public:
    static constexpr int64_t CounterStopNum = 99;

    void SetSimpleBadge(bool onOff); // a dot
    void SetNumBadge(int64_t num); // hidden for 0
    bool GetBadgeActive() const;

private:
    void Bind(SceneFields& fields) override;

    Handle<SceneObject> _badgeSimple, _badgeNum, _over;
    Handle<Label> _badgeNumText;
};

} // namespace App
