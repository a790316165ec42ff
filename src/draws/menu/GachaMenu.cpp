/*
 * Sorts the draws on offer into three tabs and shows one page of the chosen tab. Initialize builds
 * _shelf, from which tabs, pages and marks are read, and picks the draw to open with. _category
 * and _index hold what is shown. Tabs set them through SetCategory, which redraws everything;
 * arrows, swipes and page icons change _index first and reach SetCategory through a slide.
 */
#include "draws/menu/GachaMenu.hpp"

#include "audio/AudioManager.hpp"
#include "core/Message.hpp"
#include "data/queries/shop/MstShopExchangeRecordExtensions.hpp"
#include "data/rules/time/DateTimeDef.hpp"
#include "draws/GachaRefreshManager.hpp"
#include "draws/menu/GachaMenuSequence.hpp"
#include "draws/menu/GachaTicketList.hpp"
#include "hub/event/FunctionLocks.hpp"
#include "records/master/gacha.hpp"
#include "records/master/message_ids.hpp"
#include "records/user/item.hpp"

#include <algorithm>
#include <numeric>

namespace App
{

HOVRA_COMPONENT(GachaMenu)
HOVRA_COMPONENT(GachaPageList)
HOVRA_COMPONENT(GachaPageListItem)
HOVRA_COMPONENT(GachaRefreshManager)
HOVRA_COMPONENT(GachaTabButton)

using Tab = MstGachaDisplayTypeEnum;

void GachaMenu::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_parent, _headers, _ticketButton, _leftButton, _rightButton, _gachaInfo, _fesTabButton,
        _spiritTabButton, _barTabButton, _gemInfo, _pageList, _swipeBlock, _empty, _quickSwipe));
}

void GachaMenu::WhenCreated()
{
    GachaRefreshManager::Instance()->AddListener({this, &GachaMenu::OnRefresh});
    _fesTabButton->Initialize({this, [this] { SetCategory(Tab::Event, 0); }});
    _spiritTabButton->Initialize({this, [this] { SetCategory(Tab::Spirit, 0); }});
    _barTabButton->Initialize({this, [this] { SetCategory(Tab::Story, 0); }});
    UIUtil::AddListener(_ticketButton, {this, &GachaMenu::OnTapTicketList});
    UIUtil::AddListener(_leftButton, {this, [this] { Turn(-1); }});
    UIUtil::AddListener(_rightButton, {this, [this] { Turn(1); }});
    _quickSwipe->OnSwipe.Add({this, &GachaMenu::OnSwipe});
    _gemInfo->OnTapChargeButton = {this, []
        {
            if (const auto menu = GachaManager::GetGachaMenuSequence())
                menu->ShowGemShopDialog();
        }};
    _gemInfo->Initialize();
}

void GachaMenu::WhenDestroyed()
{
    if (const auto refresh = GachaRefreshManager::Instance())
        refresh->RemoveListener({this, &GachaMenu::OnRefresh});
}

// ---- what is listed

void GachaMenu::Initialize(int64_t defaultGachaId, bool fromTop)
{
    SetDisplay(true);
    // The prologue's own draw is alone.
    const auto tutorial = Master().Get<MstGachaRecord>().Find([](const auto& gacha) { return gacha.TutorialFlag > 0; });
    // The list is cut down to that draw only when the caller asks for that very one.
    const auto current = tutorial && tutorial->Id == defaultGachaId ? GachaUtil::CurrentGachas{.Ids = {defaultGachaId}}
                                                                    : GachaUtil::GetCurrentGachaIds();
    UIUtil::SetButtonInteractable(_ticketButton, !current.IsRedraw);
    _shelf = GachaShelf(current.Ids);

    int64_t first = defaultGachaId;
    // Zero or less means that the caller has no wish. While the priority function is locked the
    // oldest draw opens, otherwise the shelf chooses.
    if (first <= 0)
        first = Hub<FunctionLocks>()->IsFunctionLock(MstLockFunctionEnum::EnableGachaDisplayPriority)
            ? _shelf.GetOldestGachaId()
            : _shelf.ChoiceDisplayGachaId();
    if (first > 0)
        SetDefault(_shelf.ChoiceValidConditionGachaId(first), fromTop, current.IsRedraw);
    else
        SetCategory(Tab::Story, 0);
    _fesTabButton->SetBadge(_shelf.IdsOf(Tab::Event));
    _spiritTabButton->SetBadge(_shelf.IdsOf(Tab::Spirit));
    _barTabButton->SetBadge(_shelf.IdsOf(Tab::Story));
}

void GachaMenu::SetDefault(int64_t gachaId, bool fromTop, bool isRedraw)
{
    const auto& master = Master();
    const auto gacha = master.Get<MstGachaRecord>().Get(gachaId);
    const auto display = gacha ? master.Get<MstGachaDisplayRecord>().Get(gacha->DisplayId) : nullptr;
    // Without a display record, or with type None, the draw is looked for under Story.
    const Tab tab = display && display->DisplayType != Tab::None ? display->DisplayType : Tab::Story;
    const auto& ids = _shelf.IdsOf(tab);
    const auto place = std::ranges::find(ids, gachaId);
    // With ids 7, 9 and 12, draw 9 opens at index 1. A draw that isn't listed opens the tab's
    // first page in silence, unless fromTop asks for the notice below.
    if (place != ids.end() || !fromTop)
        return SetCategory(tab, place == ids.end() ? 0 : int(place - ids.begin()));

    const auto notice = MakeRef<Dialog::Setting>(Dialog::DialogType::App);
    notice->EnableHeader = isRedraw;
    if (isRedraw)
        notice->Title = GachaList().front().DisplayRecord->DisplayName;
    notice->Message =
        Message::Get(isRedraw ? MstMessageTypeEnum::GachaRedrawCanNotOther : MstMessageTypeEnum::GachaNotFound);
    if (const auto menu = GachaManager::GetGachaMenuSequence())
        menu->ReserveShowDialog(notice);
    SetCategory(Tab::Story, 0);
}

bool GachaMenu::IsListed(int64_t gachaId) const
{
    // GachaExchangeList asks this at each refresh and closes once its draw is gone.
    return std::ranges::any_of(GachaList(), [&](const auto& item) { return item.GachaRecord->Id == gachaId; });
}

void GachaMenu::SetDisplay(bool onOff)
{
    UIUtil::SetDisplay(this, onOff);
    for (const auto& header : _headers)
        UIUtil::SetDisplay(header, onOff);
}

// ---- tabs and pages

void GachaMenu::SetCategory(Tab category, int index)
{
    // An empty tab gives way to Story, even if that is empty too; then GetGachaId yields 0, the
    // page hides and _empty shows.
    _category = _shelf.IdsOf(category).empty() ? Tab::Story : category;
    _index = std::max(index, 0);
    const auto show = [&](GachaTabButton* button, Tab tab)
    { button->SetActive(tab == _category, !_shelf.IdsOf(tab).empty()); };
    show(_fesTabButton, Tab::Event);
    show(_spiritTabButton, Tab::Spirit);
    show(_barTabButton, Tab::Story);

    const int pages = GetTotalPageNum();
    _gachaInfo->Initialize(GetGachaId(_index), this);
    _pageList->SetPage(pages, _index, {this, &GachaMenu::SetPage});
    UIUtil::SetDisplay(_empty, pages == 0);
    UIUtil::SetDisplay(_leftButton, pages > 1);
    UIUtil::SetDisplay(_rightButton, pages > 1);
}

int GachaMenu::ClampIndex(int index) const
{
    const int last = GetTotalPageNum() - 1;
    // This wraps rather than clamps: of three pages, -1 gives 2 and 3 gives 0. Without pages, last
    // is -1 and no index is valid, so GetGachaId tests for an empty list first.
    return index < 0 ? last : index > last ? 0 : index;
}

int64_t GachaMenu::GetGachaId(int index) const
{
    const auto& ids = _shelf.IdsOf(_category);
    return ids.empty() ? 0 : ids[size_t(ClampIndex(index))];
}

void GachaMenu::SetPage(int index)
{
    const int page = ClampIndex(index);
    if (GetTotalPageNum() < 2 || page == _index)
        return;
    // A jump slides the way the number changes: from page 3 to 1 backwards, from 1 to 3 forwards.
    const int way = page < _index ? -1 : 1;
    _index = page;
    Slide(way);
}

void GachaMenu::Turn(int way)
{
    if (!GachaScreen::Top()->IsIdle() || GetTotalPageNum() < 2)
        return;
    // The way stays as given when the index wraps, so going on from the last page to the first
    // still slides forwards.
    _index = ClampIndex(_index + way);
    Slide(way);
    AudioManager::PlaySe(SeMap::SystemType::Slide);
}

void GachaMenu::Slide(int way)
{
    // The icons change at once; the page waits until it is out of sight, unless PlaySlide can't
    // slide.
    _pageList->SetPage(GetTotalPageNum(), _index, {this, &GachaMenu::SetPage});
    // Reads _category and _index when it runs, so a tab chosen during the slide isn't overwritten.
    const Callback<void()> show{this, [this] { SetCategory(_category, _index); }};
    if (way < 0)
        _gachaInfo->PlayLeftSlide(show);
    else
        _gachaInfo->PlayRightSlide(show);
}

void GachaMenu::OnSwipe(const Swipe& swipe)
{
    if (swipe.Over != _swipeBlock)
        return;
    // The page goes with the finger: a swipe to the right turns back and sends it towards positive
    // X.
    if (swipe.Direction == Swipe::Way::Right)
        Turn(-1);
    else if (swipe.Direction == Swipe::Way::Left)
        Turn(1);
}

void GachaMenu::OnTapTicketList()
{
    if (!GachaScreen::Top()->IsIdle())
        return;
    // An entry with a count of 0 is no ticket; one entry above 0 is enough to open the list.
    if (std::ranges::any_of(Hub()->User().GachaTickets, [](const auto& ticket) { return ticket->ItemCount > 0; }))
    {
        InstantiateWindow<GachaTicketList>("gacha/GachaTicketList")->Initialize(this);
        return;
    }
    const auto notice = MakeRef<Dialog::Setting>(Dialog::DialogType::App);
    notice->Title = Message::Get(MstMessageTypeEnum::GachaHaveNoTicketTitle);
    notice->Message = Message::Get(MstMessageTypeEnum::GachaHaveNoTicket);
    GachaScreen::Top()->ShowDialog(notice);
}

// ---- one tab, one mark

void GachaTabButton::WhenCreated()
{
    UIUtil::AddListener(_button,
        {this, [this](bool isOn)
            {
                // Switching off needs no answer, and _isSetting keeps SetActive from calling back
                // into the SetCategory that called it.
                if (isOn && !_isSetting)
                    _onTap();
            }});
}

void GachaTabButton::SetBadge(const List<int64_t>& gachaIds)
{
    const auto& master = Master();
    const auto ends = [&](int64_t id)
    {
        const auto gacha = master.Get<MstGachaRecord>().Get(id);
        return gacha && !DateTimeDef::IsInfinity(gacha->End);
    };
    const auto hasFreeDraws = [&](int64_t id)
    {
        return std::ranges::any_of(GetRecords(master.Get<MstGachaSetRecord>(), id),
            [&](const auto& set)
            {
                const auto entry = GachaUtil::GetEntry(set, master);
                return entry && entry->UseCount == 0;
            });
    };
    // One draw with a real end is enough for the limit mark, and one set whose entry costs 0 for
    // the free mark.
    UIUtil::SetDisplay(_limit, std::ranges::any_of(gachaIds, ends));
    UIUtil::SetDisplay(_free, std::ranges::any_of(gachaIds, hasFreeDraws));
}

void GachaTabButton::SetActive(bool on, bool enable)
{
    UIUtil::SetDisplay(this, enable);
    // The flag has to be up before SetIsOn and down after it, or the player's own taps would be
    // ignored.
    _isSetting = true;
    _button->SetIsOn(on);
    _isSetting = false;
}

void GachaPageListItem::Initialize(int index, const Callback<void(int)>& pageJump)
{
    for (const auto& num : _nums)
        UIUtil::SetText(num, Text(std::to_string(index + 1)));
    // SetPage fills its icons each time; one filled before would otherwise keep its old jump as
    // well.
    UIUtil::RemoveAllListeners(_button);
    UIUtil::AddListener(_button, {this, [index, pageJump] { pageJump(index); }});
}

void GachaPageListItem::SetOnOff(bool onOff)
{
    UIUtil::SetDisplay(_on, onOff);
    UIUtil::SetDisplay(_off, !onOff);
}

void GachaPageList::SetPage(int totalPage, int currentPage, const Callback<void(int)>& pageJump)
{
    UIUtil::SetDisplay(this, totalPage > 1);
    // Fewer than two pages give an empty list and so no icons. Three give 0, 1 and 2, which the
    // icons show as 1, 2 and 3.
    std::vector<int> pages(size_t(totalPage > 1 ? totalPage : 0));
    std::iota(pages.begin(), pages.end(), 0);
    _pageIcons.Show(_pageIcon, _pageIconParent, pages,
        [&](GachaPageListItem* icon, int page)
        {
            icon->Initialize(page, pageJump);
            icon->SetOnOff(page == currentPage);
        });
}

} // namespace App
