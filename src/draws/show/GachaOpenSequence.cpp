/*
 * Runs the presentation of a draw: the film, the units one by one, the stories of newcomers and
 * the result page. WhenStarted takes over the setting, begins to load and starts Play in _show,
 * which EachFrame carries on. A tap on skip replaces that routine with PlayFromReveals, which goes
 * on from _next. On the result page the buttons run further routines through Do or GoOn, and
 * _isEnd marks the sequence as over.
 */
#include "draws/show/GachaOpenSequence.hpp"

#include "audio/AudioManager.hpp"
#include "core/Message.hpp"
#include "data/queries/user/UserSpiritDataExtensions.hpp"
#include "data/rules/common/RandUtil.hpp"
#include "data/rules/drama/DramaConditions.hpp"
#include "dialogs/NowLoading.hpp"
#include "drama/player/DramaManager.hpp"
#include "draws/GachaUtil.hpp"
#include "hub/drama/DramaSettings.hpp"
#include "hub/gacha/PresentsAndDraws.hpp"
#include "menus/home/HomeVisit.hpp"
#include "net/api/ResCode.hpp"
#include "records/master/drama.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/player_style.hpp"
#include "records/master/spirit.hpp"
#include "shop/ShopManager.hpp"

namespace App
{

HOVRA_COMPONENT(GachaOpenSequence)

void GachaOpenSequence::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_root, _movie, _resume, _open, _result, _skipButton));
}

void GachaOpenSequence::WhenCreated()
{
    UIUtil::AddListener(_skipButton, {this, &GachaOpenSequence::OnTapSkip});
    _result->OnBack = {this, &GachaOpenSequence::OnTapBack};
    // Retry and ConfirmRedraw go through GoOn, so a tap while something else still runs is kept
    // for later. The two below go straight to Do.
    _result->OnRetry = {this, [this] { GoOn({this, &GachaOpenSequence::Retry}); }};
    _result->OnConfirmRedraw = {this, [this] { GoOn({this, &GachaOpenSequence::ConfirmRedraw}); }};
    _result->OnCharge = {this, [this] { Do(&ShopManager::ShowGemShopDialog); }};
    _result->OnLookBack = {
        this, [this](Ref<GachaOpenData> unit) { Do({this, [this, unit] { return LookBack(unit); }}); }};
}

void GachaOpenSequence::WhenStarted()
{
    _openSetting = MakeRef<GachaManager::OpenSetting>(WhatWasTold<GachaManager::OpenSetting>());
    // Must come before PreLoad and Play, which both go through _openDatas.
    _openDatas = GachaOpenData::Create(*_openSetting, Master());
    _open->DisplayType = _openSetting->DisplayType;
    PreLoad();
    _show.Start(Play());
}

void GachaOpenSequence::WhenDestroyed()
{
    // Held until the very end, because LookBack can present a unit again long after the reveals.
    _batchLoader.Unload();
    _resultBatchLoader.Unload();
}

void GachaOpenSequence::EachFrame()
{
    GachaScreen::EachFrame();
    _show.Update();
}

void GachaOpenSequence::OnTapBack()
{
    // When idle, back ends the sequence. When busy, the refusal is shown only until the units have
    // been presented; after that the tap does nothing.
    if (IsIdle())
        _isEnd = true;
    else if (!_isPresented)
        UiHooks::ShowBackKeyRefused();
}

// What cuts the film short goes on with the first of them, in the middle of one with the next.
void GachaOpenSequence::OnTapSkip()
{
    AudioManager::StopSeAll(0, true);
    _skip = true;
    // The routine waiting on this production is dropped by the Start below and would no longer
    // remove it.
    _open->Clean();
    _show.Start(PlayFromReveals());
}

// Whoever is presented comes while the film runs.
void GachaOpenSequence::PreLoad()
{
    for (const auto& unit : _openDatas)
        if (unit->IsStyle())
        {
            const int64_t imageId = GachaUtil::GetImageIdFromStyleId(unit->StyleId, Master());
            const auto image = Master().Get<MstPlayerImageRecord>().Get(imageId);
            // A style without a path for its figure loads none, but its strip for the result page
            // is still loaded.
            if (const auto path = SpineManager::GetSpinePath(
                    FieldOf(image, &MstPlayerImageRecord::SpineId), SpineManager::Type::Large);
                !path.empty())
                _batchLoader.Load<Template>(path);
            // Kept in a loader of its own: the reveals wait for _batchLoader alone, so pictures
            // for the result page do not hold them up.
            _resultBatchLoader.Load<Picture>(SpriteManager::GetStyleStripPath(unit->StyleId, imageId));
        }
        else
        {
            _batchLoader.Load<Template>(GetSpineSpiritEffectPath(unit->SpiritId, unit->GetRarity(), Master()));
            _batchLoader.Load<Picture>(SpriteManager::GetSpiritWholePath(unit->SpiritId));
            _resultBatchLoader.Load<Picture>(SpriteManager::GetSpiritFacePath(unit->SpiritId));
        }
}

Routine GachaOpenSequence::Play()
{
    // Otherwise the film would begin behind the loading screen.
    while (NowLoading::Instance()->IsShow())
        co_yield Frame();
    if (_openSetting->IsLottery && !_openDatas.empty())
        co_yield PlayFilm();
    co_yield PlayFromReveals();
}

Routine GachaOpenSequence::PlayFilm()
{
    AudioManager::StopBgmAll(0.5f);
    RandUtil rand;
    // Drawn once and handed to both the film and _resume, so that the two agree.
    const auto choice = GachaMovie::Choose(_openDatas, _openSetting->FixLottery, rand);
    UIUtil::SetDisplay(_skipButton, true);
    UIUtil::SetDisplay(_movie, true);
    co_yield _movie->Play(choice);
    UIUtil::SetDisplay(_resume, true);
    UIUtil::SetDisplay(_movie, false);
    co_yield _resume->Play(_openDatas, choice);
}

Routine GachaOpenSequence::PlayFromReveals()
{
    // Gone after the first skip, so the routine is not restarted a second time.
    UIUtil::SetDisplay(_skipButton, _openSetting->IsLottery && !_skip);
    // Needed for a skip during the film, when PlayFilm never gets to hide it.
    UIUtil::SetDisplay(_movie, false);
    // The templates and pictures for the reveals must be there before the first unit goes on
    // stage.
    while (!_batchLoader.IsDone())
        co_yield Frame();
    UIUtil::SetDisplay(_resume, false);
    UIUtil::SetDisplay(_open, true);
    while (_next < _openDatas.size())
        if (const auto unit = _openDatas[_next++]; !_skip || unit->IsNew)
            co_yield _open->Play(unit, false);
    // From here on, back while busy is no longer answered with a refusal.
    _isPresented = true;
    UIUtil::SetDisplay(_skipButton, false);
    co_yield PlayStories();
    if (_openSetting->AutoResumeHomeBgm)
        HomeVisit::PlayHomeBgm();
    if (_openSetting->ShowResult && !_openDatas.empty())
        co_yield ShowResult();
    else
        _isEnd = true;
}

// How each newcomer has joined. Two coats in a row may share that story.
Routine GachaOpenSequence::PlayStories()
{
    int64_t last = 0;
    for (const auto& unit : _openDatas)
    {
        const int64_t story = unit->IsNew ? FieldOf(unit->StyleRecord, &MstPlayerStyleRecord::JoinDramaSceneId) : 0;
        // Compares with the last story only: A, A, B plays A, B, while A, B, A plays all three.
        if (story <= 0 || story == last)
            continue;
        last = story;
        const auto setting = Hub<DramaSettings>()->CreateDramaSetting(
            GetWorldLayerId(Master().Get<MstDramaSceneRecord>().Get(story), Master()), {}, story);
        // The story counts as the last one even if no setting could be made, so a neighbour with
        // the same story does not try again.
        if (!setting)
            continue;
        co_yield NowLoading::Instance()->HideAndWaitFinish(); // the story stands before what is seen now
        co_yield DramaManager::Instance()->PlayToEnd(setting, {.Screen = _root});
    }
    // Once a story has come up, the loading screen must be gone before the result page appears.
    // Without a result page there is nothing to wait for.
    if (last > 0 && _openSetting->ShowResult)
        co_yield NowLoading::Instance()->HideAndWaitFinish();
}

Routine GachaOpenSequence::ShowResult()
{
    // Comes before Initialize, which takes the same _openDatas for the page.
    GachaOpenData::RestoreNew(_openDatas, *_openSetting, Master());
    UIUtil::SetDisplay(_open, false);
    UIUtil::SetDisplay(_result, true);
    _result->Initialize(_openDatas, *_openSetting);
    // Choosing a draw in the notices stores its id in GachaManager and ends the sequence, so the
    // id must be set before _isEnd.
    co_yield _result->ShowNotices(_openSetting,
        {this, [this](int64_t gachaId)
            {
                GachaManager::ExchangeGachaId = gachaId;
                _isEnd = true;
            }});
}

// ---- on the last page

Routine GachaOpenSequence::LookBack(Ref<GachaOpenData> unit)
{
    UIUtil::SetDisplay(_result, false);
    UIUtil::SetDisplay(_open, true);
    // The unit is shared for just as long as it plays; nullptr afterwards takes that back before
    // the page returns.
    _result->SetShared(unit);
    co_yield _open->Play(unit, true);
    _result->SetShared(nullptr);
    UIUtil::SetDisplay(_open, false);
    UIUtil::SetDisplay(_result, true);
}

void GachaOpenSequence::GoOn(const Callback<Routine()>& next)
{
    // While another routine runs, the next one is put in line instead of being started beside it.
    if (IsIdle())
        Do(next);
    else
        SetNext(next);
}

// GachaManager::Open plays what comes of it. After a refusal the menu knows what can be drawn now.
Routine GachaOpenSequence::Retry()
{
    const auto drawn = co_await SendGacha(_openSetting->GachaSetRecord);
    // A redraw takes over the new styles and spirits of the draw it replaces. The check on drawn
    // comes first, since a refusal leaves nothing to copy into.
    if (drawn && GachaUtil::IsRedraw(_openSetting->GachaSetRecord, Master()))
    {
        drawn->NewStyles = _openSetting->NewStyles;
        drawn->NewSpirits = _openSetting->NewSpirits;
    }
    // Set even when nothing was drawn, so no older setting is left there, and the sequence ends in
    // both cases.
    GachaManager::RetryOpenSetting = drawn;
    _isEnd = true;
}

Routine GachaOpenSequence::ConfirmRedraw()
{
    // After a no, nothing is sent and the page keeps its buttons.
    if (!co_await DialogManager::OpenQuestion(
            Message::Get(MstMessageTypeEnum::GachaWarning), Message::Get(MstMessageTypeEnum::GachaRedrawDecide)))
        co_return;
    const auto answer = co_await Hub<PresentsAndDraws>()->SendGacha(_openSetting->GachaSetRecord->Id, true);
    if (!IsSuccess(answer))
        co_yield TellRefusal(CodeOf(answer));
    // Reached after a refusal too, once it has been told: either way the page is left with its
    // close button.
    _result->SetCloseButtonOnly();
}

} // namespace App
