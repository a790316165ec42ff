#pragma once
#include "engine/draw/Window.hpp"

#include <gtest/gtest.h>

// A hidden window of that size, as long as it lives. Afterwards there is none, and the screen is as large as before.
class OtherWindow
{
public:
    OtherWindow(int width, int height) { EXPECT_TRUE(Engine::Window::Open({"test", width, height, true})); }
    OtherWindow(const OtherWindow&) = delete;
    ~OtherWindow()
    {
        Engine::Window::Close();
        Engine::Window::SetSize(_size);
    }

private:
    const Engine::Vector2 _size = Engine::Window::Size();
};
