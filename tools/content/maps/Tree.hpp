/*
 * Builds the JSON text of a scene bit by bit. A tree is either a plain value, which its
 * constructors turn into finished JSON text at once, or a row of children, whose text ToJson joins
 * from the bottom up. Children are written in the order in which they were added.
 */
#pragma once
#include "base/Json.hpp"

#include <charconv>
#include <concepts>

namespace Content
{

// A piece of a scene file that is being written.
class Tree
{
public:
    Tree() = default;
    Tree(bool flag) : _text(flag ? "true" : "false") {}
    template <class T>
        requires std::is_arithmetic_v<T>
    Tree(T number)
    {
        char text[32];
        _text.assign(text, std::to_chars(text, std::end(text), number).ptr);
    }
    Tree(std::string_view text) { Shared::AppendQuoted(_text, text); }
    Tree(const std::string& text) : Tree(std::string_view(text)) {}
    // Without this one a literal would become a bool, which the language prefers to building a
    // string_view, and be written as true.
    Tree(const char* text) : Tree(std::string_view(text)) {}
    Tree(const Shared::Json& json) : _text(json.Write()) {}

    bool Exists() const { return !_text.empty() || !_items.empty(); }
    const std::vector<std::pair<std::string, Tree>>& Items() const { return _items; }

    Tree& operator[](std::string_view name) // of an object; made when there is none
    {
        for (auto& [known, item] : _items)
            if (known == name)
                return item;
        return _items.emplace_back(name, Tree()).second;
    }
    Tree& Set(std::string_view name, Tree value)
    {
        (*this)[name] = std::move(value);
        return *this;
    }
    // The reference lasts until the next item is added to the same tree, as the vector may move
    // its items.
    Tree& Append(Tree value) { return _items.emplace_back("", std::move(value)).second; } // to a list: the new item

    std::string ToJson() const
    {
        if (_items.empty())
            return _text.empty() ? "{}" : _text;
        // The first child decides for all: Append gives no names, Set and [] do, so one tree
        // mustn't mix them.
        const bool isList = _items.front().first.empty();
        std::string json;
        for (const auto& [name, item] : _items)
        {
            json += json.empty() ? "" : ", ";
            if (!isList)
            {
                Shared::AppendQuoted(json, name);
                json += ": ";
            }
            json += item.ToJson();
        }
        return (isList ? "[" : "{") + json + (isList ? "]" : "}");
    }

private:
    std::string _text; // of a plain value
    std::vector<std::pair<std::string, Tree>> _items; // of a list without names
};

} // namespace Content
