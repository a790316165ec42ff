/*
 * Fills the page of one draw from its master records and the player's state, and handles its taps
 * and its slide. Initialize hides the page when there is nothing to show; otherwise it sets texts,
 * stamps and buttons, and last takes the buttons away again if the story isn't far enough.
 * GachaMenu refills the page this way in the middle of a slide too: PlaySlide moves the root out,
 * lets the callback fill it out of sight, and moves it back.
 */
#include "draws/menu/GachaInfo.hpp"

#include "core/Message.hpp"
#include "core/time/AppTimeUtil.hpp"
#include "data/queries/shop/MstShopExchangeRecordExtensions.hpp"
#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"
#include "data/rules/common/Find.hpp"
#include "data/rules/shop/GachaUtil.hpp"
#include "data/rules/time/DateTimeDef.hpp"
#include "draws/menu/GachaExchangeList.hpp"
#include "draws/menu/GachaMenu.hpp"
#include "draws/menu/GachaMenuSequence.hpp"
#include "draws/menu/GachaStepUpDetailDialogContent.hpp"
#include "draws/menu/GachaWebViewDialogContent.hpp"
#include "hub/HubBase.hpp"
#include "records/master/chara.hpp"
#include "records/master/map.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/player_style.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(GachaInfo)

namespace
{

constexpr float SlideWidth = 5000, SlideTime = 0.33f; // far enough for the widest screen

// Why nothing can be drawn: it waits for the story. Empty when it doesn't.
std::string GetClosedMessage(const MstGachaRecord& gacha)
{
    const auto& master = Master();
    const auto result = Shared::GachaUtil::GetGachaConditionResult(master, gacha.Id, &Hub()->User());
    if (result == GachaConditionResult::Valid)
        return "";
    const auto condition = master.Get<MstGachaConditionRecord>().Get(gacha.ConditionId);
    const int64_t layerId = FieldOf(condition, &MstGachaConditionRecord::WorldLayerId);
    if (result == GachaConditionResult::InvalidWorldLayer)
        return Message::Get(MstMessageTypeEnum::GachaClosedWorldLayer,
            {FieldOf(master.Get<MstWorldLayerRecord>().Get(layerId), &MstWorldLayerRecord::LayerName)});
    // Any other result is treated as a route that wasn't chosen: the message names the owner of
    // the first coat of that layer whose route matches.
    Text name;
    for (const auto& style : GetDestinyStyleList(master.Get<MstPlayerStyleRecord>(), layerId))
        if (name.empty() && style->DestinyRouteType == FieldOf(condition, &MstGachaConditionRecord::DestinyRouteType))
            name = FieldOf(master.Get<MstCharaRecord>().Get(style->CharaId), &MstCharaRecord::DisplayName);
    return Message::Get(MstMessageTypeEnum::GachaClosedDestinyChoiceRoute, {name});
}

} // namespace

void GachaInfo::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_root, _banner, _title, _message, _limitDateText, _closedInfoText, _tips, _limitDate, _closedInfo,
        _oneButton, _tenButton, _payOneButton, _payTenButton, _payTenLimitButton, _detailButton, _trialButton,
        _exchangeButton, _exchangeRoot, _barStampNum, _barStampNeed, _barStampIcon, _pickup, _stepUpInfo));
}

void GachaInfo::WhenCreated()
{
    // Where each slide ends, so it has to be read before the first one moves the root.
    _defaultPosition = Vector3(_root->GetRect()->AnchoredPosition);
    UIUtil::AddListener(_detailButton, {this, &GachaInfo::OnTapDetail});
    UIUtil::AddListener(_trialButton,
        {this, []
            {
                if (const auto menu = GachaManager::GetGachaMenuSequence())
                    menu->ShowTrialCanvas();
            }});
    UIUtil::AddListener(_exchangeButton,
        {this, [this]
            {
                if (GachaScreen::Top()->IsIdle())
                    GotoExchange();
            }});
}

void GachaInfo::Initialize(int64_t gachaId, GachaMenu* parent)
{
    const auto& master = Master();
    const auto gacha = gachaId > 0 ? master.Get<MstGachaRecord>().Get(gachaId) : nullptr;
    const auto display = gacha ? master.Get<MstGachaDisplayRecord>().Get(gacha->DisplayId) : nullptr;
    _parent = parent;
    _gachaId = gachaId;
    // With no id, no draw or no display record the page hides and its parts keep their old
    // contents, though _parent and _gachaId are already the new ones.
    UIUtil::SetDisplay(this, bool(display));
    if (!display)
        return;

    const auto sets = GetRecords(master.Get<MstGachaSetRecord>(), gachaId);
    SpriteManager::SetGachaBannerImage(_banner, display->Id, display->LargeBanner, _bannerLoadInfo);
    UIUtil::SetText(_title, display->DisplayName);
    UIUtil::SetText(_message, display->Message);
    UIUtil::SetDisplay(_tips, !display->Message.empty());
    SetLimitDate(gacha, _limitDate, _limitDateText);
    const auto steps = GachaUtil::GetStepUpInfo(sets);
    // A draw with valid steps gives the pickup an empty list of sets.
    _pickup->Initialize(steps.IsValid ? GachaUtil::GachaSets() : sets, display->DisplayType, gachaId);

    UIUtil::SetDisplay(
        _exchangeRoot, bool(FindBy(master.Get<MstGachaBarStampRecord>(), &MstGachaBarStampRecord::Id, gachaId)));
    UIUtil::SetText(_barStampNum, Text(std::to_string(GachaUtil::GetBarStamp(gachaId))));
    UIUtil::SetText(_barStampNeed, Text(Message::Get(MstMessageTypeEnum::GachaBarStampTop, {gacha->NeedStamp})));
    _barStampIcon->Initialize(gachaId);

    UIUtil::SetDisplay(_trialButton, GachaUtil::IsIncludedTrialPlayStyle(sets));
    _stepUpInfo->Initialize(steps, {this, &GachaInfo::OnTapStepUpDetail});
    // This shows each button that has a set, so it must come before the loop at the end, which
    // hides them for a closed draw.
    SetButtons(sets, steps.IsValid);
    const bool isSoldOut = !GachaUtil::ContainsAvailableGachaSet(gacha);
    const std::string closed =
        isSoldOut ? Message::Get(MstMessageTypeEnum::GachaClosedSoldOut) : GetClosedMessage(*gacha);
    UIUtil::SetText(_closedInfoText, Text(closed));
    UIUtil::SetDisplay(_closedInfo, !closed.empty());
    // Sold out still counts as open: its message shows, but the buttons stay, as GachaButton has
    // its own sign for nothing left, and stamps can still be exchanged. Only an unmet condition
    // hides them.
    const bool isOpen = isSoldOut || closed.empty();
    UIUtil::SetDisplay(_exchangeButton, isOpen);
    if (!isOpen)
        for (const auto& button : {_oneButton, _tenButton, _payOneButton, _payTenButton, _payTenLimitButton})
            UIUtil::SetDisplay(button, false);
}

// True as well before any load has started, when there is no LoadState to wait for.
bool GachaInfo::IsReady() const { return !_bannerLoadInfo.LoadState || _bannerLoadInfo.LoadState->IsDone(); }

void GachaInfo::SetButtons(const GachaUtil::GachaSets& sets, bool hasSteps)
{
    using enum MstGachaLotTypeEnum;
    SetGachaButton(_oneButton, GachaUtil::GetCurrentGacha(sets, One, false));
    SetGachaButton(_tenButton, GachaUtil::GetCurrentGacha(sets, Ten, false));
    SetGachaButton(_payOneButton, GachaUtil::GetCurrentGacha(sets, One, true));
    const auto ten = GachaUtil::GetCurrentGacha(sets, Ten, true);
    // A limited ten-pull has its own button, so at most one of these two shows. With a limit of 3
    // and no steps it is _payTenLimitButton; with steps it is _payTenButton whatever the limit.
    // When ten is null, both get null and hide.
    const bool isLimited = !hasSteps && GachaUtil::GetUseCountLimit(ten, Master()) != GachaUtil::Unlimited;
    SetGachaButton(_payTenButton, isLimited ? nullptr : ten);
    SetGachaButton(_payTenLimitButton, isLimited ? ten : nullptr);
}

void GachaInfo::SetGachaButton(GachaButton* button, const Ref<const MstGachaSetRecord>& set)
{
    UIUtil::SetDisplay(button, bool(set));
    if (!set)
        return;
    button->Initialize(set);
    // Set anew at each filling and holding its own ref to the set, so Yes pulls the line that the
    // button was last filled with.
    button->OnYes = {this, [set]
        {
            if (const auto menu = GachaManager::GetGachaMenuSequence())
                menu->OpenGacha({.GachaId = set->GachaId, .GachaSetId = set->Id});
        }};
}

void GachaInfo::PlaySlide(int way, const Callback<void()>& callback)
{
    const auto menu = GachaManager::GetGachaMenuSequence();
    // The callback has to run in any case, since it fills the page; a busy or absent menu only
    // costs the animation.
    if (!menu || !menu->IsIdle())
        return callback();
    // Covers both halves of the slide; the end of the second one clears it.
    menu->SetSlide(true);
    if (_tweener)
        _tweener->Kill();
    // A way of 1 leaves towards +5000 and comes back from -5000; -1 does the reverse.
    const Vector3 away{SlideWidth * float(way), 0, 0};
    const auto comeBack = [this, away, callback]
    {
        // The root jumps to the far side first, so the callback below changes the page while it is
        // out of sight.
        _root->GetRect()->AnchoredPosition = Vector2(_defaultPosition - away);
        const auto end = []
        {
            if (const auto current = GachaManager::GetGachaMenuSequence())
                current->SetSlide(false);
        };
        _tweener = Tween::Move(_root, _defaultPosition, SlideTime, {.OnComplete = {this, end}});
        callback();
    };
    _tweener = Tween::Move(_root, _defaultPosition + away, SlideTime, {.OnComplete = {this, comeBack}});
}

void GachaInfo::OnTapDetail()
{
    const auto pages = MakeRef<Dialog::Setting>("", "gacha/GachaWebViewDialogContent");
    pages->EnableHeader = false;
    pages->EnableButtonTextOkToClose = true;
    pages->EnableAutoClose = false;
    pages->InitializeContent<GachaWebViewDialogContent>(_gachaId);
    GachaScreen::Top()->ShowDialog(pages);
}

void GachaInfo::OnTapStepUpDetail()
{
    const auto steps = MakeRef<Dialog::Setting>("", "gacha/GachaStepUpDetailDialogContent");
    steps->EnableHeader = false;
    steps->EnableButtonTextOkToClose = true;
    steps->InitializeContent<GachaStepUpDetailDialogContent>(_gachaId);
    GachaScreen::Top()->ShowDialog(steps);
}

void GachaInfo::GotoExchange()
{
    // Initialize follows at once, since the window's first OnRefresh needs what it sets.
    if (_parent)
        _parent->InstantiateWindow<GachaExchangeList>("gacha/GachaExchangeList")->Initialize(_gachaId, _parent);
}

void GachaInfo::SetLimitDate(const MstGachaRecord* gacha, SceneObject* element, Label* text)
{
    // An endless draw hides the element but still gets its text; without a draw the text is left
    // alone.
    UIUtil::SetDisplay(element, gacha && !DateTimeDef::IsInfinity(gacha->End));
    if (gacha)
        UIUtil::SetText(text,
            Text(Message::Get(MstMessageTypeEnum::GachaDateTimeLimit,
                {AppTimeUtil::GetYmdHmString(gacha->Start), AppTimeUtil::GetYmdHmString(gacha->End)})));
}

} // namespace App
