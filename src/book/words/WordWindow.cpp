/*
 * Opens an information window for a word if its type and level allow it, and otherwise shows a
 * notice. Setup has to come first, as it supplies the parent for the window and the touch block
 * that Open shows and Close hides.
 */
#include "book/words/WordWindow.hpp"

#include "core/Message.hpp"
#include "data/rules/QueryContext.hpp"
#include "dialogs/SimpleInformation.hpp"
#include "drama/keyword/KeywordInfoWindow.hpp"
#include "records/master/common.hpp"
#include "records/master/keyword.hpp"
#include "records/master/message_ids.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

namespace
{

// The level needed depends on the type: a Destiny word at level 1 is refused, while a Bond word at
// level 1 passes.
bool CanBeExplained(const KeywordData* keyword)
{
    const auto row = keyword ? Master().Get<MstKeywordRecord>().Get(keyword->KeywordId) : nullptr;
    switch (FieldOf(row, &MstKeywordRecord::KeywordType))
    {
    case MstKeywordTypeEnum::Bond: return keyword->Lv >= 1;
    case MstKeywordTypeEnum::Destiny: return keyword->Lv >= 2;
    default: return false;
    }
}

} // namespace

void WordWindow::Setup(Handle<SceneObject> windowRoot, Handle<SceneObject> touchBlock)
{
    _windowRoot = windowRoot;
    _touchBlock = touchBlock;
    UIUtil::SetDisplay(_touchBlock, false);
}

bool WordWindow::Open(
    const Ref<const Template>& source, const Ref<const KeywordData>& keyword, const Callback<void()>& onClose)
{
    // Refusal comes before the block is shown, so after false there is nothing to close.
    if (!CanBeExplained(keyword))
    {
        SimpleInformation::Tell(MstMessageTypeEnum::MsgBlankKeyword);
        return false;
    }
    UIUtil::SetDisplay(_touchBlock, true);
    _window = Instantiate<KeywordInfoWindow>(source, _windowRoot);
    // The window only receives onClose; destroying it is left to Close, which the owner has to
    // call.
    _window->Initialize(keyword, onClose);
    return true;
}

void WordWindow::Close()
{
    UIUtil::SetDisplay(_touchBlock, false);
    if (_window)
        _window->GetSceneObject()->Destroy();
}

} // namespace App
