/*
 * Lets the player page through a list of boxes in a ring, by arrows. Turn picks the next index and
 * starts Slide, which reports the new box through OnShow, moves the content out and brings it back
 * from the other side. IsParentIdle and OnShow have to be set before use, and Initialize needs at
 * least one gacha, since it shows the first at once.
 */
#include "box/EventGachaPages.hpp"

#include "core/Message.hpp"
#include "engine/SceneFields.hpp"
#include "engine/Tween.hpp"
#include "records/master/common.hpp"
#include "records/master/message_ids.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(EventGachaPages)

namespace
{

constexpr float SlideWidth = 5000, SlideSeconds = 0.33f; // out of any screen

} // namespace

void EventGachaPages::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_tabButtons, _nullArrow, _slideRoot, _leftArrowButton, _rightArrowButton, _gachaPageList));
}

void EventGachaPages::WhenCreated()
{
    UIUtil::AddListener(_leftArrowButton, {this, [this] { Turn(-1); }});
    UIUtil::AddListener(_rightArrowButton, {this, [this] { Turn(1); }});
}

void EventGachaPages::Initialize(Gachas gachas)
{
    _gachas = std::move(gachas);
    const bool hasTabs = _gachas.size() > 1 && _gachas.size() < _tabButtons.size();
    for (size_t i = 0; i < _tabButtons.size(); ++i)
    {
        UIUtil::SetDisplay(_tabButtons[i], hasTabs && i < _gachas.size());
        if (i < _gachas.size() && _gachas[i]->EventType == MstEventTypeEnum::StoryTour)
            _tabButtons[i]->SetText(Message::Get(MstMessageTypeEnum::Story));
    }
    UIUtil::SetDisplay(_nullArrow, _gachas.size() > 1);
    MarkPage();
    OnShow(_gachas.front());
}

void EventGachaPages::MarkPage()
{
    _gachaPageList->SetPage(int(_gachas.size()), int(_currentEventIndex), {});
    for (size_t i = 0; i < _tabButtons.size(); ++i)
        _tabButtons[i]->Set(i == _currentEventIndex);
}

void EventGachaPages::Turn(int way)
{
    if (!IsParentIdle() || _gachas.size() < 2)
        return;
    // The size is added first so that a step back from 0 wraps round: with 3 pages, (0 + 3 - 1) %
    // 3 is 2. The unsigned form of -1 comes out right in the sum.
    _currentEventIndex = (_currentEventIndex + _gachas.size() + size_t(way)) % _gachas.size();
    Run(Slide(way));
}

// Away to one side, and back from the other.
Routine EventGachaPages::Slide(int way)
{
    _isSliding = true;
    OnShow(_gachas[_currentEventIndex]);
    RectTransform* const place = _slideRoot->GetRect();
    // Home is read from where the content stands now, so a slide must not begin during another
    // one; _isSliding lets the parent refuse that through IsParentIdle.
    const Vector2 home = place->AnchoredPosition;
    // For way 1 the content leaves to -5000 and comes back from +5000; for way -1 it is the other
    // way round.
    const Vector2 aside{SlideWidth * float(way), 0};
    Handle<Tween> tween = Tween::Move(_slideRoot, home - aside, SlideSeconds);
    while (tween)
        co_yield Frame();
    // The tabs and page marks change between the two moves, while the content is out of sight.
    MarkPage();
    place->AnchoredPosition = home + aside;
    tween = Tween::Move(_slideRoot, home, SlideSeconds);
    while (tween)
        co_yield Frame();
    _isSliding = false;
}

} // namespace App
