#include "engine/widgets/Grey.h"

void setGrey(Node& top, bool grey) {
  top.setProgram(grey ? "grey" : "");
  for (auto& child : top.children()) setGrey(*child, grey);
}
