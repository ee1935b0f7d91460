Console.WriteLine("Lampwarren");
