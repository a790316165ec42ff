#pragma once
#include "core/App.hpp"
#include "engine/Template.hpp"

#include <vector>

namespace App
{

// As many copies of a template as there is something to show; those that are left over are hidden.
//   _rows.Show(_row, _grid, rewards, [](ItemView* row, const auto& reward) { row->ShowReward(reward); });
template <class Row>
class Rows
{
public:
    template <class Items, class F>
    void Show(const Ref<const Template>& source, SceneObject* parent, const Items& items, F&& show)
    {
        while (_rows.size() < items.size())
            _rows.push_back(Instantiate<Row>(source, parent));
        for (size_t i = 0; i < _rows.size(); ++i)
        {
            _rows[i]->GetSceneObject()->SetActive(i < items.size());
            if (i < items.size())
                show(static_cast<Row*>(_rows[i]), items[i]);
        }
    }

private:
    std::vector<Handle<Row>> _rows;
};

} // namespace App
