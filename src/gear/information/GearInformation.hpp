#pragma once
#include "dialogs/Screen.hpp"
#include "engine/Reply.hpp"
#include "engine/ui/Gestures.hpp"
#include "gear/WorkshopRequest.hpp"
#include "kit/marks/CommonBackground.hpp"
#include "sns/SnsContents.hpp"
#include "ui/CaptureScreenButton.hpp"

namespace App
{

// A window all about one piece of gear, over the screen that opened it. It leads on to others of a list and keeps the
// player's choice of the lock until the piece is left, however that is.
class GearInformation : public Screen
{
public:
    Callback<void(bool isChanged)> OnClose; // its owner hides or ends it

    void SetSortOrder(int sortOrder); // the background lies one below
    void StayHere(); // for an owner that was told of the way to the workshop, and can't let the player go

protected:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void OnTapBack() override;

    virtual bool Has(int64_t uniqueIdx) const = 0; // whether the player still does
    virtual bool IsLocked(int64_t uniqueIdx) const = 0; // as the server knows it
    virtual Routine SendLock(bool isLocked) = 0;
    virtual void ShowOther(int64_t uniqueIdx) = 0;
    virtual SnsContents::Data Tell() const { return {}; } // what goes with a picture of it
    virtual void WhenNoneIsLeft() {} // of the list

    void Begin(int64_t uniqueIdx, const List<int64_t>& others, bool hasLock); // shows what all pieces have
    Routine SaveLock();
    Routine Close();

    // The workshop lies over the window until the player comes back.
    Routine ShowWorkshop(Ref<WorkshopRequest> request, std::string canvas);
    // An owner that was told of the way there does its own part first, then lets the window go on.
    Reply<bool> WaitForOwner();
    Routine GoOnToWorkshop(Callback<void(bool isChanged)> whenBack);
    void TellOwner(); // that the player is back

    bool _isChange = false; // something that the owner should know

private:
    void OnTapLock();
    void OnSwipe(const Swipe& swipe);
    void Step(int way); // 1: on, -1: back
    Routine ChangeInfo(int place);
    void ShowLock();
    void OnLeftWorkshop(bool isChanged);

    Handle<Canvas> _canvas;
    Handle<CommonBackground> _commonBg;
    Handle<AppButton> _lockButton, _buttonNextInfo, _buttonBackInfo;
    Handle<CaptureScreenButton> _captureButton; // for the player's own pieces
    Handle<SceneObject> _lockObj, _openObj;
    Handle<Gestures> _swipe;

    int64_t _uniqueIdx = 0;
    List<int64_t> _others; // by UniqueIdx, in the order of the screen below
    int _place = -1; // of the piece among them
    bool _isLock = false; // as the player wants it
    Handle<SceneObject> _workshop;
    bool _waitsForOwner = false, _mayGoOn = false;
    Callback<void(bool)> _whenBack;
};

} // namespace App
