/*
 * Runs what the windows about gear share: the lock button, the walk through a list of pieces, the
 * closing, and the trip to the workshop and back. A subclass calls Begin for the piece it shows;
 * from then on a tap on the lock changes only the screen, and SaveLock sends the choice before the
 * piece is left. What the owner should know gathers in _isChange, which is handed over and cleared
 * by Close or TellOwner.
 */
#include "gear/information/GearInformation.hpp"

#include "kit/skills/InformationWindow.hpp"
#include "sns/SnsManager.hpp"

#include <algorithm>

namespace App
{

void GearInformation::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_canvas, _lockButton, _lockObj, _openObj, _buttonNextInfo, _buttonBackInfo, _swipe));
    fields.BindOptional(NAMED(_commonBg, _captureButton));
    fields.BindOperations(this, NAMED(&GearInformation::OnTapBack));
}

void GearInformation::WhenCreated()
{
    UIUtil::AddListener(_lockButton, {this, &GearInformation::OnTapLock});
    UIUtil::AddListener(_buttonNextInfo, {this, [this] { Step(1); }});
    UIUtil::AddListener(_buttonBackInfo, {this, [this] { Step(-1); }});
    if (_captureButton)
        SnsManager::ShareFrom(_captureButton, this, {this, &GearInformation::Tell}, {this, &GearInformation::IsIdle});
    _swipe->OnSwipe.Clear();
    _swipe->OnSwipe.Add({this, &GearInformation::OnSwipe});
}

void GearInformation::SetSortOrder(int sortOrder)
{
    _canvas->Order = sortOrder;
    if (_commonBg)
        _commonBg->SetSortOrder(sortOrder - 1);
}

void GearInformation::Begin(int64_t uniqueIdx, const List<int64_t>& others, bool hasLock)
{
    _uniqueIdx = uniqueIdx;
    _others = others;
    const auto place = std::ranges::find(_others, uniqueIdx);
    // A piece outside the list gets -1, from which Step enters the list at one of its ends.
    _place = place == _others.end() ? -1 : int(place - _others.begin());
    for (const auto& button : {_buttonNextInfo, _buttonBackInfo})
        UIUtil::SetDisplay(button, _others.size() > 1);
    UIUtil::SetDisplay(_captureButton, Has(uniqueIdx));
    _isLock = IsLocked(uniqueIdx);
    UIUtil::SetDisplay(_lockButton, hasLock);
    ShowLock();
}

// ---- the lock

void GearInformation::ShowLock()
{
    UIUtil::SetDisplay(_lockObj, _isLock);
    UIUtil::SetDisplay(_openObj, !_isLock);
}

void GearInformation::OnTapLock()
{
    if (!IsIdle())
        return;
    _isLock = !_isLock;
    ShowLock();
}

Routine GearInformation::SaveLock()
{
    // Compared with the known state, so two taps on the lock cancel out and nothing is sent.
    if (_isLock == IsLocked(_uniqueIdx))
        co_return;
    _isChange = true;
    co_yield SendLock(_isLock);
}

// ---- other pieces

void GearInformation::OnSwipe(const Swipe& swipe)
{
    constexpr float LeastLength = 200;
    // None: it was on a window about a skill, which it has closed.
    const bool isHere = swipe.Over && !swipe.Over->GetInParents<InformationWindow>();
    if (!isHere || !IsIdle() || _others.size() < 2 || swipe.Length < LeastLength)
        return;
    AppButton::PlaySe(SeMap::SystemType::Slide);
    if (swipe.Direction == Swipe::Way::Left || swipe.Direction == Swipe::Way::Right)
        Step(swipe.Direction == Swipe::Way::Left ? 1 : -1);
}

void GearInformation::Step(int way)
{
    const int count = int(_others.size());
    if (!IsIdle() || count < 2)
        return;
    // From -1 a step on tries place 0 first; a step back starts from 0 and, with three pieces,
    // tries (0 - 1 + 3) % 3 = 2, the last. Adding count keeps the remainder from going negative.
    // Pieces the player no longer has are skipped, and the present place is tried last.
    int place = std::max(_place, way > 0 ? -1 : 0);
    for (int tries = 0; tries < count; ++tries)
    {
        place = (place + way + count) % count;
        if (Has(_others[size_t(place)]))
        {
            Do({this, [this, place] { return ChangeInfo(place); }});
            return;
        }
    }
    WhenNoneIsLeft();
}

Routine GearInformation::ChangeInfo(int place)
{
    // The lock goes first: ShowOther replaces both the piece and the _isLock that SaveLock reads.
    co_yield SaveLock();
    ShowOther(_others[size_t(place)]);
}

// ---- ways out

void GearInformation::OnTapBack() { Do({this, &GearInformation::Close}); }

Routine GearInformation::Close()
{
    co_yield SaveLock();
    // The flag is cleared as it is told, so a window that is used again starts without the old
    // change.
    OnClose(std::exchange(_isChange, false));
}

Routine GearInformation::ShowWorkshop(Ref<WorkshopRequest> request, std::string canvas)
{
    request->OnTapBack = {this, &GearInformation::OnLeftWorkshop};
    _workshop = Instantiate(Template::Find(canvas));
    GetSceneObject()->SetActive(false); // so that this waits, too
    // OnLeftWorkshop destroys the workshop, which empties the handle and ends the wait.
    while (_workshop)
        co_yield Frame();
}

void GearInformation::OnLeftWorkshop(bool isChanged)
{
    _isChange |= isChanged;
    _workshop->Destroy();
    GetSceneObject()->SetActive(true);
}

Reply<bool> GearInformation::WaitForOwner()
{
    // GoOnToWorkshop clears only the first flag, so the answer is true; StayHere clears both, so
    // it is false.
    _waitsForOwner = _mayGoOn = true;
    while (_waitsForOwner)
        co_yield Frame();
    co_return _mayGoOn;
}

void GearInformation::StayHere() { _waitsForOwner = _mayGoOn = false; }

Routine GearInformation::GoOnToWorkshop(Callback<void(bool)> whenBack)
{
    while (!_waitsForOwner && !IsIdle())
        co_yield Frame(); // an owner with nothing to do first is here before the window waits
    // Clearing the flag lets WaitForOwner go on. If the window became idle without waiting, there
    // is no trip to join and whenBack is dropped.
    if (!std::exchange(_waitsForOwner, false))
        co_return;
    _whenBack = std::move(whenBack);
    while (!IsIdle())
        co_yield Frame();
}

void GearInformation::TellOwner()
{
    // Taken out before the call, so it is told once per trip. Without an owner waiting, _isChange
    // is kept for Close.
    if (const auto whenBack = std::exchange(_whenBack, nullptr))
        whenBack(std::exchange(_isChange, false));
}

} // namespace App
