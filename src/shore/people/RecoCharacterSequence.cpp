/*
 * Shows the list of styles on the shore and opens an information page for the one tapped. Begin
 * fills the list before the loading screen goes; a tap then runs ShowCharaInfo, which lasts until
 * the page is closed. Going back works only when both screen and list are idle.
 */
#include "shore/people/RecoCharacterSequence.hpp"

#include "crew/info/StylePages.hpp"
#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"
#include "dialogs/NowLoading.hpp"
#include "dialogs/OpenWindow.hpp"
#include "menus/home/HomeVisit.hpp"
#include "shore/people/RecoModelViewer.hpp"

namespace App
{

HOVRA_COMPONENT(RecoCharacterSequence)

void RecoCharacterSequence::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_canvas, _backButton, _styleSelectList, _charaInfo));
}

void RecoCharacterSequence::WhenCreated()
{
    UIUtil::AddListener(_backButton, {this, &RecoCharacterSequence::OnTapBack});
}

void RecoCharacterSequence::WhenStarted() { Do({this, &RecoCharacterSequence::Begin}); }

Routine RecoCharacterSequence::Begin()
{
    HomeVisit::PlayHomeBgm();
    // The list asks through OnOpenSortFilter whether the screen is idle.
    _styleSelectList->Initialize({.Mode = StyleSelectList::Mode::Recollection,
        .OnTapItem = {this,
            [this](const Ref<PlayerStyleData>& style) { Do({this, [this, style] { return ShowCharaInfo(style); }}); }},
        .OnOpenSortFilter = {this, [this] { return IsIdle(); }}});
    co_yield NowLoading::Instance()->HideAndWaitFinish();
}

void RecoCharacterSequence::OnTapBack()
{
    if (IsIdle())
        GoTo(SceneDefine::StaticScene::RecollectionHome);
}

Routine RecoCharacterSequence::ShowCharaInfo(Ref<PlayerStyleData> style)
{
    using Page = CharacterInformation;
    // A style without a character record opens nothing.
    if (!GetChara(Master(), style->StyleId))
        co_return;
    const auto page = Instantiate<Page>(_charaInfo);
    page->ShowModel = {
        page, [canvas = page->Get<Canvas>()](int64_t styleId) { return RecoModelViewer::Show(styleId, canvas); }};
    // The page gets the list as it currently stands along with the tapped style.
    auto setting = MakeStylePages(style, _styleSelectList->GetCurrentList(), Page::Mode::Recollection);
    // One above this screen's canvas, so the page is drawn over the list.
    setting.SortOrder = _canvas->Order + 1;
    page->Initialize(std::move(setting));
    co_yield WaitForWindow(_canvas, page);
}

} // namespace App
