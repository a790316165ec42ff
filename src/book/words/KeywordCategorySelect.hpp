#pragma once
#include "book/VarnelPage.hpp"
#include "book/words/KeywordCategory.hpp"
#include "core/StateMachine.hpp"
#include "engine/ClipPlayer.hpp"
#include "ui/lists/QelUIEndlessGrid.hpp"

namespace App
{

// Where the player says whose words to look up: a kind of stories, and there a town or an event.
class KeywordCategorySelect final : public VarnelPage
{
public:
    using ItemType = KeywordCategory::ItemType;
    // Neither of them for the words of the wide world.
    using OnChoose = Callback<void(Ref<const MstWorldLayerRecord>, Ref<const MstDramaChapterRecord>)>;

    void Initialize(ItemType type, OnChoose callback); // on every opening
    Callback<void()> OnClose;
    Callback<void(ItemType)> OnListChange; // a category was opened

    void OnTapBack();
    bool IsReady() const override { return _stateMachine.IsState(State::Idle); }
    void SetCommonMenu() override { _stateMachine.Next(State::ShowCommonMenu); }
    bool IsStateCommonMenu() const override { return _stateMachine.IsState(State::ShowCommonMenu); }
    void BackState() override { _stateMachine.Next(State::Idle); }

private:
    enum class State
    {
        Init,
        Wait,
        Idle,
        ChangeListIn,
        ChangeListReturn,
        Translate,
        TranslateBack,
        ShowCommonMenu
    };

    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_listAnimation, _endlessGrid)); }
    void WhenCreated() override;
    void EachFrame() override { _stateMachine.Update(); }

    Routine UpdateWait();
    Routine UpdateChangeListIn();
    Routine UpdateChangeListReturn();
    Routine UpdateTranslate();
    Routine UpdateTranslateBack();
    void BuildList();
    void OnUpdateItem(int index, SceneObject* row);
    void OnTapCategory(KeywordCategory::TopCategory category, bool isLock);
    void OnTapChapter(Ref<const MstWorldLayerRecord> worldLayer, Ref<const MstDramaChapterRecord> chapter);

    Handle<ClipPlayer> _listAnimation; // "Default", "Out", "Return_Out", "Return_In"
    Handle<QelUIEndlessGrid> _endlessGrid;

    StateMachine<State> _stateMachine{State::Init};
    OnChoose _callback;
    ItemType _type{};
    List<KeywordCategory::ItemData> _items;
    KeywordCategory::TopCategory _currentCategory{};
    Ref<const MstWorldLayerRecord> _currentWorldLayer;
    Ref<const MstDramaChapterRecord> _currentChapter;
};

} // namespace App
