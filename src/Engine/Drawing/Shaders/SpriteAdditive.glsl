void main() { paint(tinted()); }
