/*
 * Declares a list of letters and its row. The dialog owns the list and gives the row a letter and
 * a tap action whenever the grid fills a cell; the row keeps neither the letter nor its index.
 */
#pragma once
#include "dialogs/DialogContent.hpp"
#include "records/protocol/account.hpp"
#include "ui/lists/QelUIEndlessGrid.hpp"

namespace App
{

// One letter from the harbour, by its first line.
class OperatorMessageListItem final : public QelComponent
{
public:
    void Set(const LoginMessageInfo& letter, const Callback<void()>& onClick);

private:
    void Bind(SceneFields& fields) override;

    Handle<AppButton> _button;
    Handle<Label> _title, _date;
    Handle<SceneObject> _statusRead, _statusUnread;
};

// The letters that came with the login.
class OperatorMessageListDialogContent final : public DialogContent
{
public:
    static Routine Show();

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_grid, _noMessage)); }
    void WhenCreated() override;
    // The dialog passes true when it is created and false after a letter was read.
    void SetupList(bool moveTop);
    void OnUpdateItem(int index, SceneObject* cell);
    Routine Read(Ref<LoginMessageInfo> letter);

    Handle<QelUIEndlessGrid> _grid;
    Handle<SceneObject> _noMessage;
    // Grid indices point into this list, so its size and the grid's item count must change
    // together, as SetupList does.
    List<Ref<LoginMessageInfo>> _letters;
};

} // namespace App
