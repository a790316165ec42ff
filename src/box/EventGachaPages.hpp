#pragma once
#include "draws/menu/GachaPageList.hpp"
#include "records/master/event.hpp"
#include "ui/AppToggle.hpp"

namespace App
{

// Turns from one event's box to the next. Nothing of it is seen while there is only one.
class EventGachaPages final : public QelComponent
{
public:
    using Gachas = std::vector<Ref<const MstEventGachaRecord>>;

    Callback<bool()> IsParentIdle;
    Callback<void(Ref<const MstEventGachaRecord>)> OnShow; // as soon as it leaves

    void Initialize(Gachas gachas); // shows the first one
    bool IsSliding() const { return _isSliding; }

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void Turn(int way);
    Routine Slide(int way);
    void MarkPage();

    std::vector<Handle<AppButtonTab>> _tabButtons; // which event it is
    Handle<SceneObject> _nullArrow, _slideRoot;
    Handle<AppButton> _leftArrowButton, _rightArrowButton;
    Handle<GachaPageList> _gachaPageList;

    Gachas _gachas;
    size_t _currentEventIndex = 0;
    bool _isSliding = false;
};

} // namespace App
