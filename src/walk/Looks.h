#pragma once
#include <memory>

class Scene;

/// A sheet with every look of the skin, for whoever works on it.
std::unique_ptr<Scene> looksSheet();
