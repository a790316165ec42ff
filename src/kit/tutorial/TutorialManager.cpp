/*
 * Plays whole tutorials as dialogs or stories, and leads the player by hand with a message window,
 * a frame and a block for touches. TutorialConditions says what may play; Begin marks it as played
 * before anything is shown. Follow runs on _rectBlock and keeps the frame on its target, so
 * whoever replaces or removes the frame stops the routines there first. The touch block, back key
 * and gestures stay as they were last set: a caller that turns touches off has to turn them on
 * again or call LetGo.
 */
#include "kit/tutorial/TutorialManager.hpp"

#include "assets/AssetManager.hpp"
#include "core/Message.hpp"
#include "core/util/StringExtensions.hpp"
#include "data/queries/settings/MstTutorialParamRecordExtensions.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "data/rules/player/MstPrologueStepParamRecordExtensions.hpp"
#include "dialogs/DialogManager.hpp"
#include "dialogs/ImageDialogContent.hpp"
#include "dialogs/TextEditDialogContent.hpp"
#include "engine/ComponentClass.hpp"
#include "engine/ContentFiles.hpp"
#include "engine/Template.hpp"
#include "engine/ui/Gestures.hpp"
#include "kit/marks/SequentialSpriteList.hpp"
#include "kit/tutorial/TutorialConditions.hpp"
#include "kit/tutorial/TutorialHooks.hpp"
#include "kit/tutorial/TutorialSettings.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/tutorial.hpp"
#include "storage/AppPrefs.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

namespace
{

constexpr const char* PagesContent = "dialogs/ImageDialogContent";

// How much larger than its own units it is drawn, as controls are in a high window.
float GetGrowth(const SceneObject* target, const Engine::Camera* camera)
{
    // With a camera the given size is used as it is.
    if (!target || camera)
        return 1;
    // How wide one unit of the target is on the screen, against the canvas scale and never below
    // 1. A unit 3 wide at scale 2 gives 1.5; one 1 wide gives 0.5, and so 1.
    return std::max(1.0f, (Canvas::ToScreen(target, {1, 0}) - Canvas::ToScreen(target)).X / Canvas::Scale());
}

} // namespace

HOVRA_COMPONENT(TutorialManager)

void TutorialManager::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_rectBlock, _transparentBlock, _message, _locators));
}

void TutorialManager::OnSingletonAwake()
{
    Scene::KeepForever(GetSceneObject());
    // Nobody is led yet: touches have to get through, and the window stays hidden until StartIn
    // shows it.
    SetTransparentBlock(false);
    UIUtil::SetDisplay(_message, false);
}

TutorialManager::RectBlockSetting TutorialManager::RectBlockSetting::Around(const AppButton* button)
{
    // The button is read here and now, so it has to exist when this is called.
    return {.Transform = button->GetSceneObject(), .Size = button->GetGraphicSize()};
}

MstTutorialTypeEnum TutorialManager::GetNeedTutorial(
    MstTutorialSceneTypeEnum sceneType, const CalcTutorialSetting& setting) const
{
    return TutorialConditions::FindNeeded(sceneType, setting.PlayQuestId);
}

bool TutorialManager::IsTutorialEnable(MstTutorialTypeEnum tutorialType) const
{
    return TutorialConditions::IsEnable(tutorialType);
}

bool TutorialManager::IsEnableAbilityPanelEditBySpecifyStyle() const
{
    // The answer is no for as long as the panel lesson may still play.
    return !IsTutorialEnable(MstTutorialTypeEnum::AbilityPanelEdit);
}

void TutorialManager::SetPlayedTutorial(MstTutorialTypeEnum tutorialType)
{
    // PlayedTemporaryTutorial passes Invalid on when nothing is reserved; that must not be saved.
    if (IsValid(tutorialType))
        AppPrefs::SetPlayedTutorial(tutorialType);
}

void TutorialManager::ReserveTemporaryTutorial(MstTutorialSceneTypeEnum sceneType, int64_t questId)
{
    if (sceneType != MstTutorialSceneTypeEnum::QuestClear)
        return;
    // The clear has to be counted before this is called: a QuestClear condition on the played
    // quest asks for exactly 1.
    const MstTutorialTypeEnum needed = GetNeedTutorial(sceneType, {.PlayQuestId = questId});
    // When nothing is due, an earlier reservation stays.
    if (IsValid(needed))
        _reserveTemporaryTutorial = needed;
}

void TutorialManager::PlayedTemporaryTutorial(bool deleteReserve)
{
    // This comes first, since the line below forgets which type it was.
    SetPlayedTutorial(_reserveTemporaryTutorial);
    if (deleteReserve)
        _reserveTemporaryTutorial = MstTutorialTypeEnum::Invalid;
}

template <class T>
Handle<T> TutorialManager::GetSetting(MstTutorialTypeEnum tutorialType) const
{
    const std::string path = StringExtensions::GetPathSlash(GetDataPath(tutorialType));
    const std::string name = "tutorial/setting/" + path;
    if (path.empty() || !ContentFiles::Read(Template::PathOf(name)))
        return {};
    // A setting is made once and then kept as a child. The name given to it below is what later
    // calls find it by, so it has to stay equal to the path.
    for (const SceneObject* kept : GetSceneObject()->Children())
        if (kept->Name == path)
            return kept->Get<T>();
    SceneObject* setting = Instantiate(Template::Find(name), GetSceneObject());
    setting->Name = path;
    return setting->Get<T>();
}

Handle<TutorialBattleSetting> TutorialManager::GetBattleSetting(MstTutorialTypeEnum tutorialType) const
{
    return GetSetting<TutorialBattleSetting>(tutorialType);
}

Handle<TutorialDungeonSetting> TutorialManager::GetDungeonSetting(MstTutorialTypeEnum tutorialType) const
{
    return GetSetting<TutorialDungeonSetting>(tutorialType);
}

// ---- whole tutorials

bool TutorialManager::Begin(MstTutorialTypeEnum tutorialType, MstTutorialDataTypeEnum dataType)
{
    // This has to be asked before the marking, which would make most types refuse themselves. A
    // type of another kind is left unmarked, so the method meant for it can still play it.
    if (!IsTutorialEnable(tutorialType) || GetDataType(tutorialType) != dataType)
        return false;
    SetPlayedTutorial(tutorialType);
    return true;
}

Ref<LoadState<Template>> TutorialManager::LoadPages(
    MstTutorialTypeEnum tutorialType, Ref<LoadState<Template>>& previous)
{
    // previous is the caller's own member: the last pages are unloaded before the new load takes
    // their place.
    if (previous)
        previous->Unload();
    return previous = AssetManager::Instance()->Load<Template>(
               "2D/Tutorial/Prefab/" + StringExtensions::GetPathSlash(GetDataPath(tutorialType)));
}

Routine TutorialManager::ShowPages(Ref<LoadState<Template>> pages, Ref<Dialog::Setting> dialog)
{
    co_yield pages;
    if (!pages->IsError())
    {
        // The object is made only to read pictures and captions from it, and goes before the
        // dialog opens. The pages it came from stay loaded until the dialog is done.
        const Handle<SceneObject> list = Instantiate(pages->Result());
        const auto pictures = list->Get<SequentialSpriteList>();
        ImageDialogContent::Setting content{.Sprites = pictures->GetSprites(), .Captions = pictures->GetCaptions()};
        list->Destroy();
        if (dialog->ButtonSet == Dialog::ButtonSetType::YesNo)
            content.OpeMode = ImageDialogContent::Setting::OperationMode::YesNo;
        dialog->EnableHeader = false;
        dialog->InitializeContent<ImageDialogContent>(std::move(content));
        co_yield DialogManager::OpenModal(dialog);
    }
    // A failed load comes here too, so the pages are given back either way.
    pages->Unload();
    AssetManager::Instance()->Clear(true, false);
}

Routine TutorialManager::ShowPages(std::string path)
{
    const auto dialog = MakeRef<Dialog::Setting>("", PagesContent);
    dialog->EnableButtonTextOkToClose = true;
    return ShowPages(std::move(path), dialog);
}

Routine TutorialManager::ShowPages(std::string path, Ref<Dialog::Setting> dialog)
{
    // This is no coroutine, so the load begins during the call itself.
    return ShowPages(AssetManager::Instance()->Load<Template>(std::move(path)), std::move(dialog));
}

Routine TutorialManager::ShowImage(MstTutorialTypeEnum tutorialType)
{
    // No coroutine either: the tutorial is marked and its load begins in the call, even if nobody
    // waits for the routine. One that may not play gives an empty routine.
    if (!Begin(tutorialType, MstTutorialDataTypeEnum::Image))
        return {};
    return ShowPages(LoadPages(tutorialType, _imgTemplateLoadState), MakeRef<Dialog::Setting>("", PagesContent));
}

Reply<bool> TutorialManager::ShowChoice(MstTutorialTypeEnum tutorialType,
    std::optional<Dialog::ButtonInfo> buttonInfoYes, std::optional<Dialog::ButtonInfo> buttonInfoNo)
{
    if (!Begin(tutorialType, MstTutorialDataTypeEnum::Choice))
        co_return false;
    const auto dialog = MakeRef<Dialog::Setting>("", PagesContent);
    dialog->ButtonSet = Dialog::ButtonSetType::YesNo;
    if (buttonInfoYes)
        dialog->ButtonInfos[Dialog::ButtonType::Yes] = *buttonInfoYes;
    if (buttonInfoNo)
        dialog->ButtonInfos[Dialog::ButtonType::No] = *buttonInfoNo;
    co_yield ShowPages(LoadPages(tutorialType, _choiceTemplateLoadState), dialog);
    // The dialog is held here as well, because the pressed button is read after the pages have
    // ended. False means either a no or a tutorial that wasn't shown.
    co_return dialog->Pressed == Dialog::ButtonType::Yes;
}

Routine TutorialManager::ShowDrama(
    MstTutorialTypeEnum tutorialType, Callback<void()> onPlayStart, Callback<void()> onPlayEnd)
{
    const int64_t story =
        FieldOf(GetRecord(Master().Get<MstTutorialParamRecord>(), tutorialType), &MstTutorialParamRecord::DramaSceneId);
    // The story is checked before Begin, or a tutorial without one would be marked as played with
    // nothing shown.
    if (story < 1 || !Begin(tutorialType, MstTutorialDataTypeEnum::Drama))
        return {};
    return TutorialHooks::PlayDrama(story, onPlayStart, onPlayEnd);
}

Routine TutorialManager::ShowImageIfNeeded(MstTutorialSceneTypeEnum sceneType, MstTutorialTypeEnum tutorialType)
{
    const auto tutorials = Instance();
    // The empty setting means quest 0, so no condition can hold through the quest being played,
    // only through a playable quest or by naming none.
    if (tutorials && tutorials->GetNeedTutorial(sceneType, {}) == tutorialType)
        co_yield tutorials->ShowImage(tutorialType);
}

// ---- leading by hand

Routine TutorialManager::ShowMessage(MstTutorialMessageTypeEnum msgType)
{
    const auto row = GetRecord(Master().Get<MstTutorialMessageParamRecord>(), msgType);
    const auto locator = GetLocator(FieldOf(row, &MstTutorialMessageParamRecord::Position));
    // Without a row or a place nothing is started, and the window stays as it is.
    if (!row || !locator)
        return {};
    // The place is read once; the window doesn't follow the locator afterwards.
    _message->StartIn({.CharaId = row->CharaId,
        .Messages = GetMessages(row->Text),
        .Position = locator->GetTransform()->Position(),
        .OneWaitSec = row->OneWaitSec,
        .OneDisplayNum = row->OneDisplayNum,
        .LastWaitSec = row->LastWaitSec});
    return _message->WaitFinish();
}

Routine TutorialManager::HideMessage()
{
    _message->StartOut();
    return _message->WaitFinish();
}

Routine TutorialManager::ShowAndHideMessage(MstTutorialMessageTypeEnum msgType)
{
    co_yield ShowMessage(msgType);
    co_yield HideMessage();
}

std::vector<std::string> TutorialManager::GetMessages(std::string_view text)
{
    const auto lines = StringExtensions::SplitLines(text);
    std::vector<std::string> pages;
    // Two lines make a page, and an odd last line gets an empty second one: "a", "b", "c" become
    // "a\nb" and "c\n".
    for (size_t i = 0; i < lines.size(); i += 2)
        pages.push_back(lines[i] + "\n" + (i + 1 < lines.size() ? lines[i + 1] : ""));
    return pages;
}

Handle<SceneObject> TutorialManager::GetLocator(MstTutorialMessagePositionEnum position) const
{
    // The name only has to occur in the locator's name, and the first match wins, so the order of
    // _locators counts where one name contains another. An empty name would be found in all of
    // them and is ruled out.
    const auto found = std::ranges::find_if(_locators, [name = NameOf(position)](const auto& locator)
        { return locator && !name.empty() && locator->Name.find(name) != std::string::npos; });
    return found == _locators.end() ? nullptr : *found;
}

Routine TutorialManager::ShowRectBlock(RectBlockSetting setting)
{
    const bool wasBlocked = _transparentBlock->IsActive();
    SetTransparentBlock(true); // no touch gets in between
    _rectBlock->StopRoutines(); // what was framed before holds it no longer
    co_yield _rectBlock->StartIn({.Position = GetScreenPoint(setting.Transform, setting.Camera),
        .Size = setting.Size * GetGrowth(setting.Transform, setting.Camera),
        .EnableFullBlock = setting.EnableFullBlock,
        .BlockColor = setting.BlockColor,
        .EnableFocus = setting.EnableFocus,
        .Gesture = setting.GestureType});
    // The block goes back to what the caller had set, so one who had it on must turn it off before
    // the target can be tapped.
    SetTransparentBlock(wasBlocked);
    // Follow starts only now, so that it doesn't move the frame while that is still coming in.
    _rectBlock->Run(Follow(setting.Transform, setting.Camera));
}

// What is framed may move: the window gets another shape, a list settles. Or something lies over it, which a tap has
// opened in the last free moment: then the frame waits until the player has closed that.
Routine TutorialManager::Follow(Handle<SceneObject> target, Handle<Engine::Camera> camera)
{
    // The size is taken back to the target's own units, to be enlarged anew in each pass: 150 at
    // growth 1.5 is kept as 100, and becomes 200 if the growth rises to 2.
    const Vector2 size = _rectBlock->GetRectTransform()->Size / GetGrowth(target, camera);
    // This never ends by itself; StopRoutines on _rectBlock ends it.
    while (true)
    {
        co_yield Frame();
        // When the target is gone the frame stays where it was last.
        if (!target)
            continue;
        _rectBlock->GetRectTransform()->Size = size * GetGrowth(target, camera);
        const Vector3 point = GetScreenPoint(target, camera);
        const Vector2 place = Canvas::ToLocal(_rectBlock->GetSceneObject()->Parent(), {point.X, point.Y});
        _rectBlock->GetRectTransform()->SetLocalPosition({place.X, place.Y, 0});
        const SceneObject* top = Canvas::Find({point.X, point.Y}).Object;
        // Only a button's frame can be hidden. It stays when the topmost object at that point is
        // none, one of the tutorials' own such as the frame, or one above or below the button in
        // the tree. Anything else is taken to cover the button.
        _rectBlock->SetShown(!target->Get<AppButton>() || !top || top->IsBelow(GetSceneObject()) || top->IsBelow(target)
            || target->IsBelow(top));
    }
}

Routine TutorialManager::HideRectBlock()
{
    // Follow would otherwise go on moving and showing the frame while it leaves.
    _rectBlock->StopRoutines();
    const bool wasBlocked = _transparentBlock->IsActive();
    SetTransparentBlock(true);
    co_yield _rectBlock->StartOut();
    SetTransparentBlock(wasBlocked);
}

Vector3 TutorialManager::GetScreenPoint(const SceneObject* transform, const Engine::Camera* camera)
{
    if (!transform)
        return {};
    if (camera)
    {
        // The depth is dropped, as only the place on the screen is used.
        const Vector3 point = camera->ToScreen(transform->GetTransform()->Position());
        return {point.X, point.Y, 0};
    }
    // A button's pivot may be any of its corners.
    const auto* rect = transform->GetRect();
    const Vector2 point = Canvas::ToScreen(transform, rect ? rect->GetRect().Centre() : Vector2());
    return {point.X, point.Y, 0};
}

void TutorialManager::SetTransparentBlock(bool onOff) { UIUtil::SetDisplay(_transparentBlock, onOff); }

void TutorialManager::ClearBlock()
{
    SetTransparentBlock(false);
    // Follow has to stop before Clear, as its next pass would place the frame and might show it
    // again.
    _rectBlock->StopRoutines();
    _rectBlock->Clear();
}

void TutorialManager::SetExternalInput(bool enable)
{
    // Both switches are shared by the whole program and outlast the tutorial that set them.
    BackKey::SetEnable(enable);
    Gestures::AreOn = enable;
}

void TutorialManager::LetGo()
{
    const auto tutorials = Instance();
    if (!tutorials)
        return;
    tutorials->ClearBlock();
    // The way out is started but not waited for, so the window may still be seen when this
    // returns.
    tutorials->_message->StartOut();
    tutorials->SetExternalInput(true);
}

void TutorialManager::Clear()
{
    LetGo();
    // Only the reservation is forgotten; what AppPrefs holds as played stays.
    _reserveTemporaryTutorial = MstTutorialTypeEnum::Invalid;
}

} // namespace App
