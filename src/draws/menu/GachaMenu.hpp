#pragma once
#include "draws/menu/GachaInfo.hpp"
#include "draws/menu/GachaPageList.hpp"
#include "draws/menu/GachaShelf.hpp"
#include "draws/menu/GachaTabButton.hpp"
#include "engine/ui/Gestures.hpp"
#include "menus/side/CommonGemInfo.hpp"

namespace App
{

// The draws on offer: three tabs, and a page for each draw.
class GachaMenu final : public QelComponent
{
public:
    // `fromTop`: the player has asked for that draw, and is told when it isn't there. 0: whichever matters most.
    void Initialize(int64_t defaultGachaId, bool fromTop);
    bool IsReady() const { return _gachaInfo->IsReady(); }

    int64_t GetGachaId(int index) const; // of a page; 0 when the tab is empty
    int GetTotalPageNum() const { return int(_shelf.IdsOf(_category).size()); }
    const std::vector<GachaShelf::SortItem>& GachaList() const { return _shelf.Items(); }
    bool IsListed(int64_t gachaId) const;

    void SetDisplay(bool onOff);
    void GotoExchange() { _gachaInfo->GotoExchange(); }
    Handle<GachaInfo> GetGachaInfo() const { return _gachaInfo; }
    // In the list's place, until it shows that again.
    template <class Window>
    Handle<Window> InstantiateWindow(const char* source)
    {
        SetDisplay(false);
        return Instantiate<Window>(Template::Find(source), _parent);
    }

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void WhenDestroyed() override;
    void EachFrame() override { _gemInfo->UpdateGenNum(); }

    void SetDefault(int64_t gachaId, bool fromTop, bool isRedraw);
    void SetCategory(MstGachaDisplayTypeEnum category, int index);
    void SetPage(int index);
    void Turn(int way);
    void Slide(int way);
    int ClampIndex(int index) const; // the last page is followed by the first one
    void OnSwipe(const Swipe& swipe);
    void OnTapTicketList();
    void OnRefresh() { Initialize(GetGachaId(_index), false); }

    Handle<SceneObject> _parent; // of the windows in the list's place
    std::vector<Handle<SceneObject>> _headers; // seen with the list
    Handle<AppButton> _ticketButton, _leftButton, _rightButton;
    Handle<GachaInfo> _gachaInfo;
    Handle<GachaTabButton> _fesTabButton, _spiritTabButton, _barTabButton;
    Handle<CommonGemInfo> _gemInfo;
    Handle<GachaPageList> _pageList;
    Handle<SceneObject> _swipeBlock, _empty; // the second one says that nothing is on offer
    Handle<Gestures> _quickSwipe;

    GachaShelf _shelf;
    MstGachaDisplayTypeEnum _category = MstGachaDisplayTypeEnum::Story;
    int _index = 0;
};

} // namespace App
