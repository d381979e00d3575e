#pragma once
#include <string>

#include "engine/Geometry.h"

/// Typing, whatever it comes from: keys, an input method or the phone's own keyboard. One text field at a time gets it.
class Keyboard {
 public:
  enum class Key { Back, Delete, Left, Right, Home, End, Enter, Tab };
  class Field {
   public:
    /// UTF-8 that the player entered or pasted.
    virtual void typed(const std::string& text) = 0;
    virtual void pressed(Key key) = 0;
    /// What an input method shows before it is entered, or a further piece of that; "" when it's done.
    virtual void composing(const std::string&, bool /*more*/ = false) {}
    /// A finger went down there in the world, on whatever it may be.
    virtual void touched(Vec2) {}

   protected:
    ~Field() = default;
  };

  /// Brings typing to this field from now on and shows the phone's keyboard.
  static void attach(Field& field);
  /// Ends that; nothing if another field is attached by now.
  static void detach(Field& field);
  /// Tells where in the world the cursor stands: an input method shows its candidates beside it.
  static void setCursor(Rect world);
  /// The field that gets what is typed, or nothing; whoever brings typing calls it.
  static Field* field();
};
