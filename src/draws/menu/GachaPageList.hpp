#pragma once
#include "core/QelComponent.hpp"
#include "engine/ui/Label.hpp"
#include "kit/Rows.hpp"
#include "ui/AppButton.hpp"

namespace App
{

class GachaPageListItem final : public QelComponent
{
public:
    void Initialize(int index, const Callback<void(int)>& pageJump);
    void SetOnOff(bool onOff);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_nums, _on, _off, _button)); }

    std::vector<Handle<Label>> _nums; // one for each look
    Handle<SceneObject> _on, _off;
    Handle<AppButton> _button;
};

// A mark for each page; a tap on one leads there. Hidden while there is only one.
class GachaPageList final : public QelComponent
{
public:
    void SetPage(int totalPage, int currentPage, const Callback<void(int)>& pageJump);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_pageIconParent, _pageIcon)); }

    Handle<SceneObject> _pageIconParent;
    Ref<const Template> _pageIcon;
    Rows<GachaPageListItem> _pageIcons;
};

} // namespace App
